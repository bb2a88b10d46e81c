/*
 * Draws one entry of the persisted log in the colour of its level: the time, then where it came
 * from, then its values. Strings are shown as they are, other values go through `writeValue`.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { PersistedLogEntry } from 'shared/core/runtime/persistentLogger';
import { Spacing, Text } from 'shared/uiKit';
import { writeValue } from '../writeValue';

const levelColors = { info: '#8fbaff', warn: '#ff9900', error: '#f55353' } as const;

/** Hours to milliseconds: what happened within a second is of interest too. */
function writeTime(date: Date): string {
  const pad = (part: number, length = 2) => String(part).padStart(length, '0');
  // `pad` is wrapped because `map` would pass the index as its `length`. Five past nine, 7 seconds
  // and 42 milliseconds give '09:05:07.042'.
  const clock = [date.getHours(), date.getMinutes(), date.getSeconds()].map((part) => pad(part)).join(':');
  return `${clock}.${pad(date.getMilliseconds(), 3)}`;
}

/**
 * `memo` skips a row whose entry is still the same object, which matters when the list around it
 * is drawn again with each new log.
 */
export const LogEntry = memo(function LogEntry({ entry }: { entry: PersistedLogEntry }) {
  const { level, module, namespace, values, timestamp } = entry;
  const color = levelColors[level];
  const date = new Date(timestamp);
  return (
    <View style={styles.entry}>
      <Text size="SMALL" color={color} style={[styles.text, styles.faint]}>
        [{date.toLocaleDateString()} {writeTime(date)}]
      </Text>
      <Text size="SMALL" color={color} style={[styles.text, styles.bold]}>
        {[module, ...namespace].join('/')}:
      </Text>
      <Text size="SMALL" color="WHITE" style={styles.text} selectable>
        {values.map((value) => (typeof value === 'string' ? value : writeValue(value))).join(', ')}
      </Text>
    </View>
  );
});

const styles = StyleSheet.create({
  entry: { paddingHorizontal: Spacing.S16, paddingVertical: Spacing.S4 },
  text: { fontFamily: 'monospace' },
  faint: { opacity: 0.6 },
  bold: { fontWeight: 'bold' },
});
