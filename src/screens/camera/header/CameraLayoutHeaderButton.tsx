/*
 * Gives the camera's header buttons a common touch area and turns their content with the phone.
 * The content is an icon or, without one, a short text; with neither, the empty button still takes
 * presses.
 */
import { StyleSheet } from 'react-native';
import { Icon, type IconProps, PixelSize, Pressable, Spacing, Text } from 'shared/uiKit';
import { RotateWithDevice } from '../orientation';

type CameraLayoutHeaderButtonProps = {
  iconName?: IconProps['name'];
  /** In place of an icon. */
  text?: string;
  /** A text says by itself what it stands for. */
  accessibilityLabel?: string;
  onPress: () => void;
};

/**
 * `text` must stay ahead of `accessibilityLabel`, whose default reads it. An icon has no such
 * fallback, so its caller has to pass a label. `onPress` is called without the press event.
 */
export const CameraLayoutHeaderButton = ({
  iconName,
  text,
  accessibilityLabel = text,
  onPress,
}: CameraLayoutHeaderButtonProps) => (
  <Pressable accessibilityLabel={accessibilityLabel} onPress={() => onPress()} style={styles.button}>
    <RotateWithDevice>
      {iconName ? (
        <Icon name={iconName} color="WHITE" size="LARGE" />
      ) : (
        text && (
          <Text color="WHITE" size="MEDIUM" weight="bold" allowFontScaling={false}>
            {text}
          </Text>
        )
      )}
    </RotateWithDevice>
  </Pressable>
);

const styles = StyleSheet.create({
  button: {
    minWidth: PixelSize.S48,
    minHeight: PixelSize.S48,
    padding: Spacing.S8,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
