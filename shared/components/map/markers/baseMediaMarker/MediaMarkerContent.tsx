/*
 * Lays a photo over the square part of a media marker, or a plain grey view when there is no
 * address. Only the image gets onImageLoaded, so the grey doesn't call it.
 */
import { StyleSheet, View } from 'react-native';
import { Color, Image } from 'shared/uiKit';
import { markerSize } from './constants';

export type MediaMarkerContentProps = {
  /** Where the photo is downloaded from. */
  thumbnailUrl?: string;
  onImageLoaded?: () => void;
};

/** The photo within its frame, or the grey that waits for one. */
export const MediaMarkerContent = ({
  thumbnailUrl,
  onImageLoaded,
  padding,
}: MediaMarkerContentProps & { padding: number }) => (
  <View style={[styles.content, { padding }]}>
    {thumbnailUrl ? (
      <Image
        source={thumbnailUrl}
        preferredSize="thumbnail"
        contentFit="cover"
        fadeDuration={0}
        style={styles.thumbnail}
        onLoad={onImageLoaded}
      />
    ) : (
      <View style={styles.thumbnail} />
    )}
  </View>
);

/**
 * The width serves as the height too: 78 by 78 leaves the lower 8 of the marker's 86 to the point.
 */
const styles = StyleSheet.create({
  content: {
    position: 'absolute',
    width: markerSize.width,
    height: markerSize.width,
    flexDirection: 'row',
    justifyContent: 'center',
  },
  thumbnail: { flex: 1, backgroundColor: Color.GREY_FRENCH },
});
