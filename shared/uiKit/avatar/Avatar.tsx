/*
 * Draws a round avatar from an icon, initials, an image or an emoji, with up to two small
 * indicator icons at its right edge. Avatar takes the measures for its size from the geometry and
 * leaves the inside to AvatarContentRenderer, which can also be used alone. The type field decides
 * which other props are allowed and which branch draws them.
 */
import { StyleSheet, View, type ViewProps } from 'react-native';
import { Icon, type IconProps } from '../icons';
import { Image, type ImageSource } from '../image';
import { NonAccessibleText } from '../text';
import { Color, type ColorValue, resolveColor } from '../theme';
import { type AvatarSize, getStylesForSizeAndType } from './geometry';

type Coloured = { color?: ColorValue; backgroundColor?: ColorValue };

export type AvatarContent =
  | ({ type: 'icon'; name: IconProps['name'] } & Coloured)
  | ({ type: 'initials'; initials: string } & Coloured)
  | { type: 'image'; source: ImageSource }
  | { type: 'emoji'; emoji: string; backgroundColor?: ColorValue };

export type AvatarProps = AvatarContent & {
  size?: AvatarSize;
  topIndicatorIconName?: IconProps['name'];
  bottomIndicatorIconName?: IconProps['name'];
};

/**
 * The style comes after the spread props, so a style passed in would be overridden. An undefined
 * backgroundColor falls back to the default, which is why the renderer can hand on its optional
 * prop unchecked.
 */
const Badge = ({ backgroundColor = 'ACTION_HOVERED', ...props }: ViewProps & Coloured) => (
  <View {...props} style={[styles.badge, { backgroundColor: resolveColor(backgroundColor) }]} />
);

export function AvatarContentRenderer(props: AvatarContent) {
  switch (props.type) {
    case 'icon':
      return (
        <Badge backgroundColor={props.backgroundColor}>
          <Icon name={props.name} color={props.color} />
        </Badge>
      );
    // Capitals are made here, but nothing is shortened: "ab" becomes "AB", and a longer text is
    // held to one line.
    case 'initials':
      return (
        <Badge backgroundColor={props.backgroundColor}>
          <NonAccessibleText size="MEDIUM" color={props.color} numberOfLines={1}>
            {props.initials.toUpperCase()}
          </NonAccessibleText>
        </Badge>
      );
    // Fills its parent and has no round shape of its own; the avatar's container clips it.
    case 'image':
      return <Image source={props.source} preferredSize="thumbnail" contentFit="cover" style={styles.picture} />;
    case 'emoji':
      return (
        <Badge backgroundColor={props.backgroundColor}>
          <NonAccessibleText style={styles.emoji}>{props.emoji}</NonAccessibleText>
        </Badge>
      );
    // The types leave no case for this. A value of another type at run time gives an empty circle
    // instead of an error.
    default:
      return null;
  }
}

/**
 * A round badge for a room or a person. Whoever hears the screen gets nothing from it: the name that goes with it says
 * more than its initials.
 */
export function Avatar({ size = 'medium', topIndicatorIconName, bottomIndicatorIconName, ...content }: AvatarProps) {
  const geometry = getStylesForSizeAndType(size);
  // Both entries are always there, so an index keeps its meaning as a key when one of the names is
  // missing.
  const indicators = [
    { name: topIndicatorIconName, style: geometry.topIndicatorContainerStyle },
    { name: bottomIndicatorIconName, style: geometry.bottomIndicatorContainerStyle },
  ];
  // The indicators are siblings of the container, not its children: it hides what overflows, and
  // they reach beyond its edge.
  return (
    <View aria-hidden>
      <View style={geometry.containerStyle}>
        <AvatarContentRenderer {...content} />
      </View>
      {indicators.map(
        ({ name, style }, index) =>
          name && (
            // biome-ignore lint/suspicious/noArrayIndexKey: the two never change places
            <View key={index} style={[geometry.indicatorDotStyle, style]}>
              <Icon name={name} size={geometry.indicatorIconSize} />
            </View>
          ),
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  badge: { flexGrow: 1, alignItems: 'center', justifyContent: 'center' },
  picture: { width: '100%', height: '100%' },
  // An emoji's picture doesn't sit in the middle of its line.
  emoji: {
    width: '100%',
    textAlign: 'center',
    fontSize: 22,
    marginLeft: 1,
    marginBottom: 2,
    color: Color.BLACK,
  },
});
