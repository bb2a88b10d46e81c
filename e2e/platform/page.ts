/*
 * Puts parts of the platform on window, where tests reach them through page.evaluate, and starts a
 * page that draws nothing but its document's title.
 */
import { alerts } from 'platform/alerts';
import { applicationShell } from 'platform/applicationShell';
import { documentDatabase } from 'platform/documents';
import { flagClient } from 'platform/featureFlags';
import { files } from 'platform/files';
import { identity } from 'platform/identity';
import { images } from 'platform/images';
import { links } from 'platform/links';
import { reachability } from 'platform/network';
import { push } from 'platform/push';
import { storage } from 'platform/storage';
import { tabs } from 'platform/tabs';
import { createElement } from 'react';
import { Text } from 'react-native';

/** What the tests use of the platform, from inside a page that starts as the app does. */
const platform = {
  alerts,
  documentDatabase,
  files,
  flagClient,
  identity,
  images,
  links,
  push,
  reachability,
  storage,
  tabs,
};

/**
 * The type is taken from the object above, so a part added there is known to the tests without a
 * second list.
 */
declare global {
  interface Window {
    platform: typeof platform;
  }
}

window.platform = platform;
// The outer function hands over the component, and the inner one draws it. The title is what tells
// one build from another.
applicationShell.registerRootComponent('Test', () => () => createElement(Text, null, document.title));
void applicationShell.hideSplashScreen({ fadeMs: 0 });
