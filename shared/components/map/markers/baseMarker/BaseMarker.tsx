/*
 * Draws a pin with content in its head, and a callout above it while it is selected. The flags
 * choose the colours, and one animated scale drives both the growth and the shift upwards.
 */
import type { ReactNode } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { Radius, Spacing } from 'shared/uiKit';
import type { MarkerFlags } from '../types';
import { useSelectionScale } from '../useSelectionScale';
import { type BaseMarkerColors, defaultBaseMarkerColors, markerSelectedScale, markerSize } from './constants';
import { PinMarkerArt } from './PinMarkerArt';

type BaseMarkerProps = MarkerFlags & {
  children?: ReactNode;
  baseMarkerColors?: Partial<BaseMarkerColors>;
  hoverMarkerColors?: Partial<BaseMarkerColors>;
  selectMarkerColors?: Partial<BaseMarkerColors>;
  /** Shown above the pin while it is selected. */
  tooltipComponent?: ReactNode;
};

/**
 * Selected goes before hovered. The colours passed in may be partial: with a bodyColor alone, the
 * strokeColor stays the default of that state.
 */
function getMarkerColors(props: BaseMarkerProps): BaseMarkerColors {
  const { base, hover, select } = defaultBaseMarkerColors;
  if (props.isSelected) return { ...select, ...props.selectMarkerColors };
  if (props.isHovered) return { ...hover, ...props.hoverMarkerColors };
  return { ...base, ...props.baseMarkerColors };
}

/** A pin with something small in its head. */
export function BaseMarker(props: BaseMarkerProps) {
  const { children, isSelected = false, tooltipComponent } = props;
  // Scaling from 1 to 1.2 takes the height from 50 to 60, half of it downwards, so translateY runs
  // from 0 to (50 - 60) / 2 = -5.
  const scale = useSelectionScale(isSelected, markerSelectedScale);
  // Grows upwards: the tip stays on its place.
  const translateY = scale.interpolate({
    inputRange: [1, markerSelectedScale],
    outputRange: [0, (markerSize.height - markerSize.height * markerSelectedScale) / 2],
  });
  // The children lie over the art, centred across but starting at the top, so their own margin
  // sets how far down they sit.
  return (
    <View style={styles.marker}>
      <Animated.View style={[markerSize, { transform: [{ scale }, { translateY }] }]}>
        <PinMarkerArt {...getMarkerColors(props)} />
        <View style={styles.content}>{children}</View>
      </Animated.View>
      {isSelected && tooltipComponent && <View style={styles.callout}>{tooltipComponent}</View>}
    </View>
  );
}

/**
 * A transform takes no room in the layout, so the callout's margin adds the growth itself: 50 *
 * 0.2 = 10, plus Spacing.S4.
 */
const styles = StyleSheet.create({
  // What is selected last is read last, and still stands above the pin.
  marker: { flexDirection: 'column-reverse', alignItems: 'center' },
  content: { ...StyleSheet.absoluteFill, flexDirection: 'row', justifyContent: 'center' },
  callout: {
    marginBottom: markerSize.height * (markerSelectedScale - 1) + Spacing.S4,
    borderRadius: Radius.SMALL,
    boxShadow: '0px 2px 10px rgba(0, 0, 0, 0.25)',
  },
});
