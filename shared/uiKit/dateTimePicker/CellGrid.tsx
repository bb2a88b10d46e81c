import type { Dayjs, OpUnitType } from 'dayjs';
import { StyleSheet, View } from 'react-native';
import { useFontScale } from '../phone/textScale';
import { dimmedWhilePressed, Pressable } from '../pressable';
import { Text } from '../text';
import { Color, ColorStyle, PixelSize, Radius, Spacing } from '../theme';
import type { CalendarCell } from './calendarCells';

type CellGridProps = {
  cells: readonly CalendarCell[];
  columns: number;
  selected: Dayjs;
  /** How exactly a cell must be the selected date to be marked. */
  unit: OpUnitType;
  /** Of what a cell stands for, for screen readers. */
  labelFormat: string;
  onSelect: (date: Dayjs) => void;
};

/** Dates or times to choose from, as large as fingers in gloves need them. */
export function CellGrid({ cells, columns, selected, unit, labelFormat, onSelect }: CellGridProps) {
  // Who needs large texts gets fewer in a row, but for the days: their numbers are short, and weeks are rows.
  const isEnlarged = useFontScale() > 1.5;
  const shownColumns = isEnlarged && columns !== 7 ? Math.ceil(columns / 2) : columns;
  const now = Date.now();
  return (
    <View style={styles.grid}>
      {cells.map(({ date, label, isOutside }) => {
        const isSelected = date.isSame(selected, unit);
        const isNow = unit !== 'hour' && unit !== 'minute' && date.isSame(now, unit);
        const color = isOutside ? 'FONT_MEDIUM_EMPHASIS' : 'FONT_HIGH_EMPHASIS';
        return (
          <Pressable
            key={date.valueOf()}
            accessibilityLabel={date.format(labelFormat)}
            aria-selected={isSelected}
            style={dimmedWhilePressed([styles.cell, { width: `${100 / shownColumns}%` }])}
            onPress={() => onSelect(date)}
          >
            <View style={[styles.inside, isNow && styles.now, isSelected && styles.selected]}>
              <Text
                color={isSelected ? 'WHITE' : color}
                weight={isSelected || isNow ? 'bold' : 'regular'}
                numberOfLines={1}
              >
                {label}
              </Text>
            </View>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  cell: { minHeight: PixelSize.S48, padding: Spacing.S2 },
  inside: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.SMALL,
    borderWidth: 1,
    borderColor: Color.TRANSPARENT,
  },
  now: { borderColor: ColorStyle.ACTION_CTA },
  selected: { backgroundColor: ColorStyle.ACTION_CTA },
});
