import { memo, type ReactNode, useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';
import { Color, Icon, type IconProps, Pressable, Spacing } from 'shared/uiKit';

/** The corner's own place in a square, each side from 0 to 1. */
const corners = {
  topLeft: { x: 0, y: 0, style: { top: 0, left: 0 } },
  topRight: { x: 1, y: 0, style: { top: 0, right: 0 } },
  bottomRight: { x: 1, y: 1, style: { bottom: 0, right: 0 } },
  bottomLeft: { x: 0, y: 1, style: { bottom: 0, left: 0 } },
} as const;

export type CornerDirection = keyof typeof corners;

const SHADE_SIZE = 200;

/** Shades the corner of a photo, so that a white icon can be seen on any. */
export const CornerGradient = memo(function CornerGradient({
  direction = 'bottomRight',
}: {
  direction?: CornerDirection;
}) {
  const id = `corner-${useId().replace(/\W/g, '')}`;
  const { x, y, style } = corners[direction];
  return (
    <Svg width={SHADE_SIZE} height={SHADE_SIZE} style={[styles.corner, style]} aria-hidden>
      <Defs>
        <LinearGradient id={id} x1={x} y1={y} x2={1 - x} y2={1 - y}>
          <Stop offset="0" stopColor={Color.BLACK} stopOpacity={0.6} />
          <Stop offset="0.2" stopColor={Color.BLACK} stopOpacity={0} />
        </LinearGradient>
      </Defs>
      <Rect width={SHADE_SIZE} height={SHADE_SIZE} fill={`url(#${id})`} />
    </Svg>
  );
});

type CornerWithIconProps = {
  icon: IconProps['name'];
  accessibilityLabel: string;
  /** Without it the icon only tells something. */
  onIconPress?: () => void;
  direction?: CornerDirection;
  children: ReactNode;
};

/** Lays an icon over a corner of its children. Touches beside it go through. */
export const CornerWithIcon = ({
  icon,
  accessibilityLabel,
  onIconPress,
  direction = 'bottomRight',
  children,
}: CornerWithIconProps) => (
  <View style={styles.holder}>
    {children}
    <CornerGradient direction={direction} />
    <Pressable
      accessibilityLabel={accessibilityLabel}
      accessibilityRole={onIconPress ? 'button' : 'image'}
      disabled={!onIconPress}
      style={[styles.corner, styles.icon, corners[direction].style]}
      onPress={onIconPress}
    >
      <Icon name={icon} size="MEDIUM" color={Color.WHITE} />
    </Pressable>
  </View>
);

const styles = StyleSheet.create({
  holder: { alignSelf: 'flex-start', overflow: 'hidden', pointerEvents: 'box-none' },
  corner: { position: 'absolute' },
  icon: { padding: Spacing.S8 },
});
