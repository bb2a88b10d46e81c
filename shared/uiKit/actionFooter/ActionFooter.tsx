import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Button, type ButtonProps } from '../button';
import { actionGroupStyleObject } from '../layout';
import { type ColorValue, resolveColor, Spacing } from '../theme';

const layouts = {
  vertical: actionGroupStyleObject.buttonsContainerVertical,
  horizontal: actionGroupStyleObject.buttonsContainerHorizontal,
  'vertical-reversed': actionGroupStyleObject.buttonsContainerVerticalReversed,
};

export type ActionFooterProps = {
  /** The first is the main one. All others are secondary, whatever they say. */
  actions?: readonly ButtonProps[];
  direction?: keyof typeof layouts;
  noPadding?: boolean;
  backgroundColor?: ColorValue;
  /** Further controls, after the actions. */
  children?: ReactNode;
};

/** The buttons at the bottom of a step, a sheet or a dialog. */
export const ActionFooter = ({
  actions = [],
  direction = 'vertical',
  noPadding = false,
  backgroundColor,
  children,
}: ActionFooterProps) => (
  <View
    style={[
      layouts[direction],
      !noPadding && { padding: Spacing.S16 },
      backgroundColor !== undefined && { backgroundColor: resolveColor(backgroundColor) },
    ]}
  >
    {actions.map((action, index) => (
      <Button
        // biome-ignore lint/suspicious/noArrayIndexKey: two actions may have the same text
        key={`${action.text}-${index}`}
        id={`ide2e-dialog-button-${index}`}
        {...action}
        variant={index === 0 ? action.variant : 'SECONDARY'}
      />
    ))}
    {children}
  </View>
);
