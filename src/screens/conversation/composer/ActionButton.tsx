/*
 * Draws a round icon button that dims while it is pressed. Size and shape are fixed here, while
 * icon, colours and handler come from the caller.
 */
import type { Ref } from 'react';
import { StyleSheet, type View } from 'react-native';
import { type ColorValue, Icon, type IconProps, Pressable, resolveColor } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';

/**
 * The message field uses it too, for its least height and for the width it leaves to the buttons.
 * A change here moves both.
 */
export const ACTION_SIZE = 44;

type ActionButtonProps = {
  icon: IconProps['name'];
  iconSize?: IconProps['size'];
  iconColor?: ColorValue;
  backgroundColor?: ColorValue;
  accessibilityLabel: string;
  /** Names the button for automated tests. */
  id: string;
  onPress: () => void;
  ref?: Ref<View>;
};

/** One of the round buttons beside the field. */
export const ActionButton = ({
  icon,
  iconSize = 'LARGE',
  iconColor = 'ACTION_CTA',
  backgroundColor = 'BACKGROUND_STANDARD',
  ...props
}: ActionButtonProps) => (
  <Pressable
    {...props}
    style={dimmedWhilePressed([styles.button, { backgroundColor: resolveColor(backgroundColor) }], 0.6)}
  >
    <Icon name={icon} size={iconSize} color={iconColor} />
  </Pressable>
);

/**
 * Half of 44 is a radius of 22, which makes the square a circle.
 */
const styles = StyleSheet.create({
  button: {
    width: ACTION_SIZE,
    height: ACTION_SIZE,
    borderRadius: ACTION_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
