/*
 * Draws an empty box in the caller's size whose background pulses while it is mounted. Later
 * styles win, so with `isText` the small radius replaces the caller's `borderRadius`.
 */
import type { DimensionValue } from 'react-native';
import Animated from 'react-native-reanimated';
import { Color, opacify, Radius } from '../theme';

type SkeletonProps = {
  height?: DimensionValue;
  width?: DimensionValue;
  borderRadius?: number;
  /** Stands for a line of text. */
  isText?: boolean;
};

/**
 * Alternating, each pass runs back from where the last one ended, so the colour never jumps.
 */
const pulse = {
  animationName: {
    from: { backgroundColor: opacify(Color.GREY_ANTIFLASH, 0.5) },
    to: { backgroundColor: Color.GREY_ANTIFLASH },
  },
  animationDuration: 1000,
  animationTimingFunction: 'ease',
  animationDirection: 'alternate',
  animationIterationCount: 'infinite',
} as const;

/** Keeps the place of something that is still loading. */
export const Skeleton = ({ height, width, borderRadius, isText = false }: SkeletonProps) => (
  <Animated.View
    style={[{ height, width, borderRadius }, isText && { marginVertical: '1.4%', borderRadius: Radius.MINI }, pulse]}
  />
);
