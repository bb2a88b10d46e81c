/*
 * Draws a calendar that shows days, months or years in one grid, around a date that is separate
 * from the selected one. The title widens the view a step at a time; choosing a cell narrows it
 * again, and only a chosen day reaches the owner. The arrows move the shown date and leave the
 * selection alone.
 */
import type { Dayjs } from 'dayjs';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Button } from '../button';
import { Text } from '../text';
import { Spacing } from '../theme';
import { CellGrid } from './CellGrid';
import { getCalendarCells, getCalendarTitle, getWeekdays, turnCalendar, type Zoom, zooms } from './calendarCells';

/**
 * Spread into the grid according to the zoom, so each zoom needs an entry. Seven columns keep the
 * days under the weekday labels.
 */
const grids = {
  days: { columns: 7, unit: 'day', labelFormat: 'dddd LL' },
  months: { columns: 3, unit: 'month', labelFormat: 'MMMM YYYY' },
  years: { columns: 3, unit: 'year', labelFormat: 'YYYY' },
} as const;

type CalendarProps = { selected: Dayjs; onSelect: (date: Dayjs) => void };

/** A month to choose a day from. Its title leads to the other months, and to the other years. */
export function Calendar({ selected, onSelect }: CalendarProps) {
  const { t } = useTranslation();
  // Starts at the selected date, but a later change of `selected` from outside doesn't turn the
  // page.
  const [page, setPage] = useState(selected);
  const [zoom, setZoom] = useState<Zoom>('days');
  // Undefined at the last zoom, which disables the title.
  const wider = zooms[zooms.indexOf(zoom) + 1];

  function select(date: Dayjs): void {
    // Comes first for every zoom, so that the narrower grid opens on what was chosen: a year leads
    // to its months, a month to its days.
    setPage(date);
    if (zoom === 'days') onSelect(date);
    else setZoom(zoom === 'years' ? 'months' : 'days');
  }
  const renderTurn = (pages: -1 | 1) => {
    // Worked out while drawing, so that an arrow with nowhere to go is disabled before anyone
    // presses it.
    const turned = turnCalendar(page, zoom, pages);
    return (
      <Button
        variant="TERTIARY"
        icon={pages < 0 ? 'chevron-left' : 'chevron-right'}
        accessibilityLabel={t(pages < 0 ? 'previous' : 'next')}
        disabled={!turned}
        style={styles.turn}
        onPress={() => turned && setPage(turned)}
      />
    );
  };
  return (
    <View>
      <View style={styles.header}>
        {renderTurn(-1)}
        <Button
          variant="QUATERNARY"
          text={capitalise(getCalendarTitle(page, zoom))}
          disabled={!wider}
          style={styles.title}
          onPress={() => wider && setZoom(wider)}
        />
        {renderTurn(1)}
      </View>
      {zoom === 'days' && (
        <View style={styles.weekdays} aria-hidden>
          {getWeekdays(page).map(({ date, label }) => (
            <Text
              key={date.valueOf()}
              size="SMALL"
              color="FONT_MEDIUM_EMPHASIS"
              numberOfLines={1}
              style={styles.weekday}
            >
              {label}
            </Text>
          ))}
        </View>
      )}
      <CellGrid {...grids[zoom]} cells={getCalendarCells(page, zoom)} selected={selected} onSelect={select} />
    </View>
  );
}

/**
 * For languages that write months in lower case: "mars" becomes "Mars". An empty text stays empty.
 */
const capitalise = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

/**
 * The weekdays share the width equally, one seventh each, to match the seven columns of days.
 */
const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S8, paddingBottom: Spacing.S8 },
  turn: { minWidth: 48, minHeight: 48 },
  title: { flex: 1, minHeight: 48 },
  weekdays: { flexDirection: 'row' },
  weekday: { flex: 1, textAlign: 'center' },
});
