import { StyleSheet, View } from 'react-native';
import { Spacing, Text } from 'shared/uiKit';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import { FontSize, IconSize } from 'shared/uiKit/theme';
import { Checkbox } from './Checkbox';
import type { MonthSection, MonthSelectionState } from './months';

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

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingVertical: Spacing.S12, paddingRight: Spacing.S16 },
  title: { flex: 1 },
});
