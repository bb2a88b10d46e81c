import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { type CheckerProps, Spacing, ZSelectionList } from 'shared/uiKit';
import { Toggle } from './Toggle';

/** Shows the state. The whole row is what is pressed. */
const ToggleChecker = (props: CheckerProps) => (
  <View aria-hidden style={{ marginLeft: Spacing.S16, pointerEvents: 'none' }}>
    <Toggle value={props.type === 'item' ? props.isSelected : props.selection === 'all'} setValue={props.onPress} />
  </View>
);

/** A selection list whose rows are switched on and off. */
export const ZSelectionListToggle = (props: Omit<ComponentProps<typeof ZSelectionList>, 'renderChecker'>) => (
  <ZSelectionList {...props} renderChecker={ToggleChecker} />
);
