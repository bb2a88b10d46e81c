/*
 * Draws a footer button with a white icon on a half-transparent black background. Only the icon is
 * inside `RotateWithDevice`, so the background and the touch area stay out of the rotation.
 * `onPress` is called without the press event.
 */
import { StyleSheet } from 'react-native';
import { alphaHex, Color, Icon, type IconProps, Pressable, Radius, Spacing } from 'shared/uiKit';
import { RotateWithDevice } from '../orientation';

type CameraLayoutFooterButtonProps = { iconName: IconProps['name']; accessibilityLabel: string; onPress: () => void };

export const CameraLayoutFooterButton = ({ iconName, accessibilityLabel, onPress }: CameraLayoutFooterButtonProps) => (
  <Pressable
    accessibilityLabel={accessibilityLabel}
    onPress={() => onPress()}
    hitSlop={Spacing.S8}
    style={styles.button}
  >
    <RotateWithDevice>
      <Icon name={iconName} color="WHITE" size="LARGE" />
    </RotateWithDevice>
  </Pressable>
);

const styles = StyleSheet.create({
  button: { padding: Spacing.S12, borderRadius: Radius.MAXIMUM, backgroundColor: alphaHex(Color.BLACK, 0.5) },
});
