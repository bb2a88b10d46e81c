/*
 * Shows one story at a time, named by the hash of the address, or a list of links if no story has
 * that name. start prepares the runtime, the font scale, the fonts and the texts before it
 * registers Gallery, so that the first render has them. Gallery then follows the hash, so a link
 * changes the story without a reload, while the options of the query are read once, at load.
 */
import { applicationShell } from 'platform/applicationShell';
import { useSyncExternalStore } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaInsetsContext, SafeAreaProvider } from 'react-native-safe-area-context';
import { i18n } from 'shared/core/localisation';
import { i18nReady } from 'shared/core/localisation/i18n';
import { PortalHost, PortalProvider, Pressable, Text } from 'shared/uiKit';
import { loadFonts } from 'shared/uiKit/fonts';
import { findStory, listStories } from './stories';

/**
 * Shows the kit's pieces one by one: `/?language=de-DE&fontScale=1.5&top=24&bottom=24#button/variants`. The last two
 * are the safe area's insets.
 */
const options = new URLSearchParams(location.search);
/**
 * An option that is missing is null, and Number(null) is 0, so there is no inset by default.
 */
const insets = { top: Number(options.get('top')), bottom: Number(options.get('bottom')), left: 0, right: 0 };

/**
 * Stays outside the component because useSyncExternalStore subscribes anew whenever it is given
 * another function.
 */
function subscribe(listener: () => void): () => void {
  window.addEventListener('hashchange', listener);
  return () => window.removeEventListener('hashchange', listener);
}
const getStoryName = () => decodeURIComponent(location.hash.slice(1));

const Contents = () => (
  <ScrollView contentContainerStyle={styles.contents}>
    {listStories().map((name) => (
      <Pressable key={name} style={styles.link} onPress={() => location.assign(`#${name}`)}>
        <Text color="ACTION_CTA">{name}</Text>
      </Pressable>
    ))}
  </ScrollView>
);

function Gallery() {
  const name = useSyncExternalStore(subscribe, getStoryName);
  // An empty or unknown name has no story and falls back to the list. The key on the View below
  // mounts everything afresh for another name, so no state passes between stories.
  const Story = findStory(name) ?? Contents;
  return (
    <GestureHandlerRootView style={styles.screen}>
      <SafeAreaProvider>
        <SafeAreaInsetsContext value={insets}>
          <PortalProvider>
            <View key={name} style={[styles.screen, { paddingTop: insets.top }]}>
              <Story />
            </View>
            <PortalHost />
          </PortalProvider>
        </SafeAreaInsetsContext>
      </SafeAreaProvider>
    </GestureHandlerRootView>
  );
}

async function start() {
  // First, as in the app: it also lets texts load by themselves.
  applicationShell.installRuntimeStandards();
  // Scales the root font size: 1.5 gives 150%, and no option gives 100%.
  document.documentElement.style.fontSize = `${Number(options.get('fontScale') ?? 1) * 100}%`;
  await Promise.all([loadFonts(), i18nReady]);
  const language = options.get('language');
  if (language) await i18n.changeLanguage(language);
  applicationShell.registerRootComponent('gallery', () => Gallery);
  await applicationShell.hideSplashScreen({ fadeMs: 0 });
}
// styles is still unset when this runs, but start renders nothing before its first await, and by
// then the rest of the module has run.
void start();

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: 'white' },
  contents: { padding: 16 },
  link: { paddingVertical: 12 },
});
