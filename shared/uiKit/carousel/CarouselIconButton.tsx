import type { StyleProp, ViewStyle } from 'react-native';
import { useVoidOnPress } from '../hooks';
import { Icon, type IconProps } from '../icons';
import { dimmedWhilePressed, Pressable } from '../pressable';
import { PixelSize } from '../theme';

type CarouselIconButtonProps = {
  icon: IconProps['name'];
  onPress?: () => void;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
};

export const CarouselIconButton = ({ icon, onPress, accessibilityLabel, style }: CarouselIconButtonProps) => (
  <Pressable
    onPress={useVoidOnPress(onPress)}
    accessibilityLabel={accessibilityLabel}
    hitSlop={PixelSize.S32}
    style={dimmedWhilePressed(style)}
  >
    <Icon name={icon} color="WHITE" />
  </Pressable>
);
