import { type StyleProp, Text, type TextStyle } from 'react-native';
import { adaptText } from '../phone/textScale';
import { type ColorValue, IconSize, resolveColor } from '../theme';
import { getFontIcon, type IconName } from './glyphs';

const FONT = { fontFamily: 'icomoon', fontWeight: 'normal', fontStyle: 'normal' } as const;

/** Whoever can't see an icon gets nothing from its character: what it means is for the label around it to say. */
const silent = { 'aria-hidden': true, importantForAccessibility: 'no', selectable: false } as const;

export type IconProps = {
  name: IconName | (string & {});
  size?: keyof typeof IconSize | number;
  color?: ColorValue;
  style?: StyleProp<TextStyle>;
  id?: string;
  testID?: string;
};

export function Icon({ name, size = 'MEDIUM', color = 'FONT_HIGH_EMPHASIS', style, id, testID = id }: IconProps) {
  const side = typeof size === 'number' ? size : IconSize[size];
  const square = { width: side, height: side, fontSize: side, lineHeight: side, flexShrink: 0 };
  return (
    <Text
      {...silent}
      allowFontScaling={false}
      nativeID={id}
      testID={testID}
      style={[adaptText({ ...FONT, ...square, color: resolveColor(color) }, false), style]}
    >
      {getFontIcon(name)}
    </Text>
  );
}

export type IconAsTextProps = { iconName: IconProps['name']; color?: ColorValue; style?: StyleProp<TextStyle> };

/** An icon among the words of a text, as large as they are. */
export function IconAsText({ iconName, color, style }: IconAsTextProps) {
  return (
    <Text {...silent} style={[FONT, color !== undefined && { color: resolveColor(color) }, style]}>
      {getFontIcon(iconName)}
    </Text>
  );
}
