/*
 * Draws the time of a date as two buttons, and the grids from which its hour or minute is picked.
 * Both components are controlled: the owner holds the date and the part being chosen. TimeOfDay
 * reports which part was pressed, and TimeChoices hands back a whole new date made from the
 * selected one.
 */
import type { Dayjs } from 'dayjs';
import { StyleSheet, View } from 'react-native';
import { Button } from '../button';
import { Icon } from '../icons';
import { Text } from '../text';
import { Spacing } from '../theme';
import { CellGrid } from './CellGrid';
import { formatHour, getHours, getMinutes } from './calendarCells';

export type TimePart = 'hour' | 'minute';

type TimeOfDayProps = {
  selected: Dayjs;
  /** The one that is being chosen. */
  part?: TimePart;
  /**
   * Also called for the part that is already being chosen: what a second press means is up to the
   * owner.
   */
  onPressPart: (part: TimePart) => void;
};

/** The hour and the minute, each of which leads to its choices. */
export function TimeOfDay({ selected, part, onPressPart }: TimeOfDayProps) {
  // Called as a plain function rather than used as a component: a component created here would be
  // a new type on each render, and its button would be mounted anew.
  const renderPart = (name: TimePart, text: string | undefined) => (
    <Button
      variant="SECONDARY"
      text={text}
      selected={part === name}
      style={styles.part}
      onPress={() => onPressPart(name)}
    />
  );
  return (
    <View style={styles.row}>
      <Icon name="clock" />
      {renderPart('hour', formatHour(selected))}
      <Text weight="bold">:</Text>
      {renderPart('minute', selected.format('mm'))}
    </View>
  );
}

type TimeChoicesProps = { selected: Dayjs; part: TimePart; onSelect: (date: Dayjs) => void };

/**
 * The grid has only every fifth minute, and the two buttons reach those between: from 10:10, three
 * presses of +1 give 10:13, where no cell is marked. Steps wrap within the hour: at 10:59, +1
 * gives (59 + 1 + 60) % 60 = 0, so 10:00, and at 10:00, −1 gives 10:59.
 */
export const TimeChoices = ({ selected, part, onSelect }: TimeChoicesProps) =>
  part === 'hour' ? (
    <CellGrid
      cells={getHours(selected)}
      columns={6}
      selected={selected}
      unit="hour"
      labelFormat="LT"
      onSelect={onSelect}
    />
  ) : (
    <View style={styles.minutes}>
      <CellGrid
        cells={getMinutes(selected)}
        columns={4}
        selected={selected}
        unit="minute"
        labelFormat="LT"
        onSelect={onSelect}
      />
      <View style={styles.row}>
        <Button variant="SECONDARY" text="−1" style={styles.part} onPress={() => onSelect(step(selected, -1))} />
        <Button variant="SECONDARY" text="+1" style={styles.part} onPress={() => onSelect(step(selected, 1))} />
      </View>
    </View>
  );

/** Within the hour: the day must not change unseen. */
const step = (date: Dayjs, minutes: number) => date.minute((date.minute() + minutes + 60) % 60);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: Spacing.S8 },
  part: { minWidth: 88, minHeight: 48 },
  minutes: { gap: Spacing.S8 },
});
