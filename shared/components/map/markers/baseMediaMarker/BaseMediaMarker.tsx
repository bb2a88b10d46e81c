import { memo } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { Color, ColorStyle, Spacing } from 'shared/uiKit';
import type { MarkerFlags } from '../types';
import { useSelectionScale } from '../useSelectionScale';
import { markerOffset, markerSelectedScale, markerSize } from './constants';
import { getPillCountLabel } from './getPillCountLabel';
import { MarkerPill } from './MarkerPill';
import { MediaMarkerArt } from './MediaMarkerArt';
import { MediaMarkerContent, type MediaMarkerContentProps } from './MediaMarkerContent';

type BaseMediaMarkerProps = MarkerFlags & MediaMarkerContentProps & { pillCount?: number };

/** A photo in a frame that points at where it was taken. With a count it stands for several. */
export const BaseMediaMarker = memo(function BaseMediaMarker(props: BaseMediaMarkerProps) {
  const { thumbnailUrl, pillCount, isHovered = false, isSelected = false, onImageLoaded } = props;
  const isHighlighted = isHovered || isSelected;
  const pillLabel = getPillCountLabel(pillCount);
  const scale = useSelectionScale(isSelected, markerSelectedScale);
  // Grows upwards: the tip stays on its place.
  const translateY = scale.interpolate({
    inputRange: [1, markerSelectedScale],
    outputRange: [
      markerOffset.top,
      markerOffset.top + (markerSize.height - markerSize.height * markerSelectedScale) / 2,
    ],
  });
  return (
    <Animated.View
      style={[styles.marker, { transform: [{ scale }, { translateY }, { translateX: markerOffset.left }] }]}
    >
      <MediaMarkerArt
        bodyColor={isHighlighted ? ColorStyle.ACTION_CTA : Color.WHITE}
        strokeColor={isHighlighted ? 'none' : Color.GREY_TAUPE}
      />
      <MediaMarkerContent
        thumbnailUrl={thumbnailUrl}
        onImageLoaded={onImageLoaded}
        padding={isHighlighted ? Spacing.S2 : Spacing.S4}
      />
      {pillLabel && (
        <View style={styles.pill}>
          <MarkerPill content={pillLabel} />
        </View>
      )}
    </Animated.View>
  );
});

const styles = StyleSheet.create({
  marker: {
    width: markerSize.width + markerOffset.left,
    height: markerSize.height + markerOffset.top,
    // As much room as the pill takes on the other side: the tip is in the middle.
    marginRight: markerOffset.left,
  },
  pill: { position: 'absolute', left: -markerOffset.left, top: -markerOffset.top },
});
