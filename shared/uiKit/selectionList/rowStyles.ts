import { StyleSheet } from 'react-native';
import { Color, ColorStyle, PixelSize, Spacing } from '../theme';

/** Least heights: rows grow with enlarged texts. */
export const rowStyles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    width: '100%',
    minHeight: PixelSize.S48,
    paddingVertical: Spacing.S4,
    backgroundColor: Color.WHITE,
  },
  rowPadding: { paddingRight: Spacing.S16 },
  pressed: { backgroundColor: ColorStyle.ACTION_HOVERED },
  content: { flex: 1 },
  line: { flexGrow: 1, flexDirection: 'row', alignItems: 'center', minHeight: PixelSize.S40 },
  linePadding: { paddingLeft: Spacing.S16 },
  // Names in a script that is written from the right stay beside their pictures too.
  text: { textAlign: 'left' },
  label: { flex: 1 },
  column: { flex: 1 },
});
