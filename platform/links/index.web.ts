import { device } from '../device';
import { createListeners } from '../internal/listeners';
import type { Links } from './contract';
import { createLinks } from './createLinks';

export type * from './contract';

const appScheme = `${device.bundleId}://`;
const opened = createListeners<[string]>();

/**
 * The page's address is a link into the app. A phone hands a link over once, so the page takes it out of its address: a
 * reload is a plain start, and a sign-in token does not stay in sight and in the browser's history.
 */
const path = location.pathname + location.search + location.hash;
const initialUrl = path === '/' ? null : `${appScheme}${path}`;
if (initialUrl) history.replaceState(null, '', '/');

export const links: Links = createLinks({
  getInitial: async () => initialUrl,
  /** Only the app itself reaches its running page: whatever comes from outside opens a new one. */
  listen: (listener) => opened.add(listener),
  async open(url) {
    if (url.startsWith(appScheme)) opened.notify(url);
    else if (/^https?:/i.test(url)) openTab(url);
    else if (url.startsWith('geo:')) openTab(toDirections(url));
    else if (/^(mailto|tel|sms):/i.test(url)) location.assign(url);
    else throw new Error('A browser cannot open this kind of link.');
  },
  async download(url) {
    // A few seconds after the tap, a browser opens no tab any more.
    const link = document.createElement('a');
    link.href = url;
    link.download = '';
    link.click();
  },
});

/** A browser has no map apps, but there are pages that show the way. */
function toDirections(geoUrl: string): string {
  const [coordinates = ''] = geoUrl.slice('geo:'.length).split('?');
  return `https://www.google.com/maps/dir/?api=1&destination=${encodeURIComponent(coordinates)}`;
}

function openTab(url: string): void {
  const tab = window.open(url, '_blank');
  if (!tab) throw new Error('The browser did not open a new tab.');
  tab.opener = null;
}
