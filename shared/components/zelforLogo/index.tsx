/*
 * Draws the logo with a width derived from its height: 48 gives 467 * 48 / 144, about 156.
 */
import { Image, type ImageStyle, type StyleProp } from 'react-native';

const WIDTH = 467;
const HEIGHT = 144;

type ZelforLogoProps = { height?: number; style?: StyleProp<ImageStyle> };

export const ZelforLogo = ({ height = 48, style }: ZelforLogoProps) => (
  <Image
    source={require('./assets/logo.png')}
    accessibilityLabel="Zelfor"
    style={[{ height, width: (WIDTH * height) / HEIGHT }, style]}
  />
);
