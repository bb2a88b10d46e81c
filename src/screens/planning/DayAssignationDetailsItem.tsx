/*
 * Shows one assignation as a row in its own colour, with its emoji and name, and opens the details
 * sheet when pressed. The sheet gets the assignation as it was handed to this row, and looks up
 * newer details by itself.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import type { DayAssignationDetails } from 'shared/core/modules/planning';
import { PixelSize, Pressable, Radius, Spacing, Text, ZColors } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { AssignationEmoji } from './AssignationEmoji';
import { DayAssignationDetailsSheet } from './DayAssignationDetailsSheet';

type DayAssignationDetailsItemProps = { dayAssignationDetails: DayAssignationDetails; style?: StyleProp<ViewStyle> };

export function DayAssignationDetailsItem({ dayAssignationDetails, style }: DayAssignationDetailsItemProps) {
  const { activityName, emoji, color } = dayAssignationDetails;
  // The office may move the assignation to another day while its sheet is open.
  const { open } = DayAssignationDetailsSheet.useOrphan({ dayAssignationDetails });
  // The caller's style comes last and wins over the row's own. The text colour is worked out from
  // the background, because the colour comes with the data and may be light or dark.
  return (
    <Pressable
      accessibilityLabel={activityName}
      onPress={open}
      style={dimmedWhilePressed([styles.row, { backgroundColor: color }, style])}
    >
      <AssignationEmoji emoji={emoji} />
      <Text
        size="MEDIUM"
        weight="medium"
        color={ZColors.textColorFromBackgroundColor(color)}
        numberOfLines={2}
        ellipsizeMode="tail"
        style={styles.name}
      >
        {activityName}
      </Text>
    </Pressable>
  );
}

/**
 * A minimum height, not a fixed one, lets a name of two lines make the row taller. The name takes
 * the width that the badge leaves.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: PixelSize.S48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S12,
    paddingHorizontal: Spacing.S8,
    borderRadius: Radius.SMALL,
  },
  name: { flex: 1 },
});
