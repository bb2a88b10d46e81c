/*
 * Shows a month's title beside a checkbox that stands for everything in the month. SelectableMonth
 * derives the state from the month's message ids and the current selection, MonthHeader translates
 * it into the checkbox's properties, and a press travels back up as a request to select or clear
 * all those ids. The height is calculated rather than measured, so it has to follow the row's
 * styles.
 */
import { StyleSheet, View } from 'react-native';
import { Spacing, Text } from 'shared/uiKit';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import { type ColorValue, FontSize, IconSize, resolveColor } from 'shared/uiKit/theme';
import { Checkbox } from './Checkbox';
import { getMonthSelectionState, type MonthSection, type MonthSelectionState } from './months';

/**
 * Line height as a multiple of the font size. A title of size 20 at a font scale of 1.5 takes 20 *
 * 1.3 * 1.5 = 39 pixels; the larger of this and the checkbox counts, plus the padding above and
 * below.
 */
const LINE_HEIGHT = 1.3;

/** With the font scale that somebody needs. */
export const useMonthHeaderHeight = (): number =>
  Math.max(IconSize.LARGE, Math.ceil(FontSize.TITLE * LINE_HEIGHT * useFontScale())) + 2 * Spacing.S12;

type MonthHeaderProps = {
  section: Pick<MonthSection<unknown>, 'id' | 'title'>;
  selectionState: MonthSelectionState;
  onSelectMonth: (id: string) => void;
};

/** Names a month, and selects all of it. */
export const MonthHeader = ({ section: { id, title }, selectionState, onSelectMonth }: MonthHeaderProps) => (
  <View style={styles.row} testID={`month-${id}`}>
    <Text weight="bold" size="TITLE" numberOfLines={1} accessibilityRole="header" style={styles.title}>
      {title}
    </Text>
    <Checkbox
      size={IconSize.LARGE}
      checked={selectionState === 'all'}
      semiChecked={selectionState === 'some'}
      greyedNotSelected
      onPress={() => onSelectMonth(id)}
    />
  </View>
);

type SelectableMonthProps = {
  section: MonthHeaderProps['section'];
  /** Of all that is in the month. */
  messageIds: readonly string[];
  /**
   * Taken from the function that reads it, so the two types can't drift apart.
   */
  selection: Parameters<typeof getMonthSelectionState>[1];
  backgroundColor: ColorValue;
  /**
   * Gets all ids of the month, including those already in the wanted state.
   */
  onSelect: (messageIds: readonly string[], isSelected: boolean) => void;
};

/** The name of a month over its media, which pass below it. */
export function SelectableMonth({ section, messageIds, selection, backgroundColor, onSelect }: SelectableMonthProps) {
  // From 'some' a press completes the month, as from an empty one; only 'all' makes it clear the
  // month. With two of five chosen, the first press selects all five and the next clears them.
  const selectionState = getMonthSelectionState(messageIds, selection);
  return (
    <View style={{ backgroundColor: resolveColor(backgroundColor) }}>
      <MonthHeader
        section={section}
        selectionState={selectionState}
        onSelectMonth={() => onSelect(messageIds, selectionState !== 'all')}
      />
    </View>
  );
}

/**
 * The vertical padding is also part of useMonthHeaderHeight, as 2 * Spacing.S12. Change both
 * together, or the calculated height no longer fits the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingVertical: Spacing.S12, paddingRight: Spacing.S16 },
  title: { flex: 1 },
});
