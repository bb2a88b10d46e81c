/*
 * Shows the persisted log as a list that begins at its end, with a menu for actions such as
 * clearing it. The entries come from `usePersistentLogs`, and the header button opens the sheet.
 */
import { FlatList, StyleSheet, View } from 'react-native';
import { type PersistedLogEntry, PersistentLogger, usePersistentLogs } from 'shared/core/runtime/persistentLogger';
import { ActionSheetHost, HeaderIconButton } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import type { ScreenRecord } from 'src/navigation';
import { DeveloperHeader } from '../DeveloperHeader';
import { LogEntry } from './LogEntry';
import { LogSheetContent } from './LogSheetContent';
import { useOrientedSafePadding } from './useOrientedSafePadding';

const clearLogs = () =>
  void PersistentLogger.clearLogs().catch((error) => console.error('Cannot clear the log', error));

/**
 * Defined outside the component, so the list gets the same function at each render.
 */
const renderEntry = ({ item }: { item: PersistedLogEntry }) => <LogEntry entry={item} />;
/**
 * Entries of the same millisecond share a timestamp; the index keeps their keys apart, as in
 * '1700-0' and '1700-1'.
 */
const getKey = ({ timestamp }: PersistedLogEntry, index: number) => `${timestamp}-${index}`;

function Log() {
  const logs = usePersistentLogs();
  const padding = useOrientedSafePadding();
  const [isSheetOpen, openSheet, closeSheet] = useBooleanState();
  // An inverted list draws its first item at the bottom, so the reversed copy puts the last log
  // there. The copy is needed: `reverse` works in place and would turn the hook's own array
  // around.
  return (
    <View style={styles.screen}>
      <DeveloperHeader
        headerRight={<HeaderIconButton icon="dots-vertical" accessibilityLabel="Open menu" onPress={openSheet} />}
      />
      <FlatList
        inverted
        data={[...logs].reverse()}
        renderItem={renderEntry}
        keyExtractor={getKey}
        contentContainerStyle={padding}
      />
      <ActionSheetHost open={isSheetOpen} onClose={closeSheet}>
        <LogSheetContent clearLogs={clearLogs} />
      </ActionSheetHost>
    </View>
  );
}

export const LogScreen: ScreenRecord = { Component: Log, NavigationOptions: { headerShown: false } };

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: '#1F1F1F' } });
