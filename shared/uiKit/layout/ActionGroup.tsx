/*
 * Draws a list of actions as small buttons, in a column or in a reversed row or column. The
 * exported style object also feeds this component's own `StyleSheet`, so changing it affects both
 * the component and the styles it is spread into.
 */
import { StyleSheet, View } from 'react-native';
import { Button, type ButtonProps } from '../button';
import { Spacing } from '../theme';

/** Layouts of a group of buttons, to be spread into styles. */
export const actionGroupStyleObject = {
  buttonsContainerVertical: { flexDirection: 'column', gap: Spacing.S8 },
  buttonsContainerHorizontal: { flexDirection: 'row-reverse', gap: Spacing.S16 },
  buttonsContainerVerticalReversed: { flexDirection: 'column-reverse', gap: Spacing.S8 },
  buttonsContainerNoPadding: { padding: Spacing.NONE },
} as const;

const styles = StyleSheet.create(actionGroupStyleObject);
/**
 * The keys are the permitted values of `direction`. In `vertical-reversed` the first action stands
 * at the bottom.
 */
const layouts = {
  vertical: styles.buttonsContainerVertical,
  horizontal: styles.buttonsContainerHorizontal,
  'vertical-reversed': styles.buttonsContainerVerticalReversed,
};

type ActionGroupProps = {
  actions: readonly (ButtonProps & { text: string })[];
  direction?: keyof typeof layouts;
};

/**
 * The action is spread after the defaults, so it can replace the label, variant, size or
 * alignment.
 */
export const ActionGroup = ({ actions, direction = 'vertical' }: ActionGroupProps) => (
  <View style={layouts[direction]}>
    {actions.map((action, index) => (
      <Button
        // biome-ignore lint/suspicious/noArrayIndexKey: two actions may have the same text
        key={`${action.text}-${index}`}
        accessibilityLabel={action.text}
        variant="QUATERNARY"
        size="SMALL"
        alignContent="left"
        {...action}
      />
    ))}
  </View>
);
