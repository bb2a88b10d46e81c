/*
 * Draws the mark at the end of a row, as an icon chosen from the row's state within a square of
 * fixed size. The "select all" row and the item rows share it, told apart by `type`.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from '../icons';
import { PixelSize, Spacing } from '../theme';
import type { CheckerProps } from './types';

const allIcons = { all: 'checkbox-on-fill', partial: 'checkbox-partial-fill', none: 'checkbox-off' } as const;

/**
 * Several choices get checkboxes and a single one gets radios. A disabled, selected radio gives
 * `radio-on-fill` in `BLUE_VISTA`.
 */
function getIcon(props: CheckerProps) {
  if (props.type === 'all') {
    return { name: allIcons[props.selection], color: props.selection === 'none' ? 'FONT_LOW_EMPHASIS' : 'ACTION_CTA' };
  }
  // The return above leaves the item variant, so these fields exist here.
  const { isMultiple, isSelected, disabled } = props;
  if (isSelected) {
    return { name: isMultiple ? 'checkbox-on-fill' : 'radio-on-fill', color: disabled ? 'BLUE_VISTA' : 'BLUE_ZELFOR' };
  }
  return {
    name: isMultiple ? 'checkbox-off' : 'radio-off',
    color: disabled ? 'GREY_ANTIFLASH' : 'FONT_LOW_EMPHASIS',
  };
}

/** A mark only: it's the row that is pressed. */
export const ZSelectionListChecker = (props: CheckerProps) => (
  <View style={styles.checker}>
    <Icon {...getIcon(props)} size="LARGE" />
  </View>
);

const styles = StyleSheet.create({
  checker: { width: PixelSize.S32, height: PixelSize.S32, marginLeft: Spacing.S16 },
});
