/*
 * Opens the developer tools: a start page with the UTM params and the last dynamic link from the
 * store, and below them a button to each of the other screens. Both values can be selected, to be
 * copied.
 */
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { selectDynamicLinkForDebug, selectUtmParams } from 'shared/core/modules/app';
import { Button, Spacing, Text } from 'shared/uiKit';
import { type ScreenRecord, useNavigationService } from 'src/navigation';
import { DeveloperHeader } from './DeveloperHeader';
import { DeveloperPage } from './DeveloperPage';
import { writeValue } from './writeValue';

/**
 * `as const` keeps each route a literal that `navigate` can check, instead of any string. The
 * route is the React key of its button too, so it may stand here only once.
 */
const links = [
  { text: 'Persisted logger', route: 'LogScreen' },
  { text: 'Task manager', route: 'TaskManagerScreen' },
  { text: 'Network', route: 'NetworkScreen' },
  { text: 'Legacy offline', route: 'LegacyOfflineScreen' },
  { text: 'Ad tracking', route: 'AdScreen' },
  { text: 'File allocator registry', route: 'PermanentFileRegistryScreen' },
] as const;

const Value = ({ label, value }: { label: string; value: unknown }) => (
  <Text selectable>
    <Text weight="bold">{label}</Text> {writeValue(value, { indented: true })}
  </Text>
);

function TechStatus() {
  const navigationService = useNavigationService();
  const utmParams = useSelector(selectUtmParams);
  const dynamicLink = useSelector(selectDynamicLinkForDebug);
  // The header stands outside the scrolling page and so stays in place. The page begins below it
  // and needs no `withoutHeader`.
  return (
    <View style={styles.screen}>
      <DeveloperHeader />
      <DeveloperPage>
        <Value label="UTM params:" value={utmParams} />
        <Value label="Dynamic Link:" value={dynamicLink} />
        <View style={styles.links}>
          {links.map(({ text, route }) => (
            <Button key={route} variant="SECONDARY" text={text} onPress={() => navigationService.navigate(route)} />
          ))}
        </View>
      </DeveloperPage>
    </View>
  );
}

/**
 * The navigator's header is off because `TechStatus` draws its own.
 */
export const TechStatusScreen: ScreenRecord = { Component: TechStatus, NavigationOptions: { headerShown: false } };

const styles = StyleSheet.create({ screen: { flex: 1 }, links: { gap: Spacing.S8 } });
