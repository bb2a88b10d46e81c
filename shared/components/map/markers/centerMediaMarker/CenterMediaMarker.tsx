import { memo } from 'react';
import { View } from 'react-native';
import { Color, Spacing } from 'shared/uiKit';
import { markerSize } from '../baseMediaMarker/constants';
import { MediaMarkerArt } from '../baseMediaMarker/MediaMarkerArt';
import { MediaMarkerContent, type MediaMarkerContentProps } from '../baseMediaMarker/MediaMarkerContent';

/** The photo whose place is being chosen. Centred over a map, it points at the map's centre. */
export const CenterMediaMarker = memo(function CenterMediaMarker(props: MediaMarkerContentProps) {
  return (
    <View style={{ transform: [{ translateY: -markerSize.height / 2 }] }}>
      <MediaMarkerArt bodyColor={Color.WHITE} strokeColor={Color.GREY_TAUPE} />
      <MediaMarkerContent {...props} padding={Spacing.S4} />
    </View>
  );
});
