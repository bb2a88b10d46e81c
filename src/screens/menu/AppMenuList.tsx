/*
 * Draws a menu as a column of pressable rows, of which one can be marked as selected. The list
 * compares each item's id with the selected id and hands the row a plain boolean, so a row knows
 * nothing of its neighbours. Nothing is stored here: the owner passes the selection in, and each
 * item carries its own press handler.
 */
import { StyleSheet, View } from 'react-native';
import { ColorStyle, Icon, type IconName, Pressable, Spacing, Text } from 'shared/uiKit';

export type AppMenuItem = {
  readonly id: string;
  readonly icon: IconName;
  readonly label: string;
  readonly onPress: () => void;
  readonly withChevron?: boolean;
};

function AppMenuRow({ item, isSelected }: { item: AppMenuItem; isSelected: boolean }) {
  const { icon, label, onPress, withChevron = false } = item;
  // One colour name serves the icon, the label and the chevron, so the three change together with
  // the selection.
  const color = isSelected ? 'ACTION_CTA' : 'FONT_HIGH_EMPHASIS';
  return (
    <Pressable
      accessibilityLabel={label}
      aria-selected={isSelected}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed, isSelected && styles.selected]}
    >
      <Icon name={icon} size="LARGE" color={color} />
      <Text color={color} weight={isSelected ? 'medium' : 'regular'} numberOfLines={2} style={styles.label}>
        {label}
      </Text>
      {withChevron && <Icon name="chevron-right" size="SMALL" color={color} />}
    </Pressable>
  );
}

type AppMenuListProps = { items: readonly AppMenuItem[]; selectedItemId: string; noBorder?: boolean };

/**
 * Ids must be unique within items, since they serve as React keys and a shared id would mark two
 * rows at once. An id that matches no item leaves the whole list unselected.
 */
export const AppMenuList = ({ items, selectedItemId, noBorder = false }: AppMenuListProps) => (
  <View style={styles.list}>
    {items.map((item) => (
      <AppMenuRow key={item.id} item={item} isSelected={item.id === selectedItemId} />
    ))}
    {!noBorder && <View style={styles.border} />}
  </View>
);

/**
 * With the row's minimum height of 50, a radius of 25 turns the right end into a half circle. The
 * left corners stay square.
 */
const ROUNDED_END = 25;

const styles = StyleSheet.create({
  list: { paddingTop: Spacing.S8 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S12,
    minHeight: 50,
    marginRight: Spacing.S24,
    paddingVertical: Spacing.S8,
    paddingHorizontal: Spacing.S16,
    borderTopRightRadius: ROUNDED_END,
    borderBottomRightRadius: ROUNDED_END,
  },
  pressed: { backgroundColor: ColorStyle.ACTION_HOVERED },
  selected: { backgroundColor: ColorStyle.ACTION_SELECTED },
  label: { flex: 1 },
  border: {
    alignSelf: 'flex-end',
    width: '80%',
    marginTop: Spacing.S8,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: ColorStyle.SEPARATOR,
  },
});
