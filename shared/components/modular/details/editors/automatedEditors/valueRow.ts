import type { ViewStyle } from 'react-native';
import { Spacing } from 'shared/uiKit';

/** Around what can only be read. */
export const valueRow: ViewStyle = {
  flexDirection: 'row',
  paddingHorizontal: Spacing.S4,
  paddingVertical: Spacing.S8,
};
