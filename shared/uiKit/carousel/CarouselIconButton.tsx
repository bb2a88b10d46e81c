/*
 * A white icon that can be pressed, with a touch area reaching well beyond its edges. While
 * isLoading is set, a small spinner stands in for the icon, but onPress stays attached.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { useVoidOnPress } from '../hooks';
import { Icon, type IconProps } from '../icons';
import { Preloader } from '../preloader';
import { dimmedWhilePressed, Pressable } from '../pressable';
import { PixelSize } from '../theme';

type CarouselIconButtonProps = {
  icon: IconProps['name'];
  onPress?: () => void;
  accessibilityLabel?: string;
  /** What it was pressed for is still on its way. */
  isLoading?: boolean;
  style?: StyleProp<ViewStyle>;
};

/**
 * useVoidOnPress is a hook although it's called among the props, so it has to run on every render
 * and can't move into a condition.
 */
export const CarouselIconButton = ({
  icon,
  onPress,
  accessibilityLabel,
  isLoading = false,
  style,
}: CarouselIconButtonProps) => (
  <Pressable
    onPress={useVoidOnPress(onPress)}
    accessibilityLabel={accessibilityLabel}
    hitSlop={PixelSize.S32}
    style={dimmedWhilePressed(style)}
  >
    {isLoading ? <Preloader size="small" color="WHITE" /> : <Icon name={icon} color="WHITE" />}
  </Pressable>
);
