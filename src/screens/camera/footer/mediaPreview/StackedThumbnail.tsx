import { StyleSheet } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { type ModernFile, ModernFileHelper } from 'shared/core/files';
import { Color, Image, Radius } from 'shared/uiKit';

/** In points, each way. */
export const THUMBNAIL_SIZE = 64;
/** From one to the next below it. */
const CAROUSEL_OFFSET_STEP = -15;
const CAROUSEL_SCALE_STEP = 0.15;

type StackedThumbnailProps = {
  media: ModernFile;
  /** Another time has the picture loaded anew. */
  shownSince: number;
  /** 0 is the one on top. */
  depth: number;
  /** From 0 to 1: each comes from one place higher to its own. */
  progress: SharedValue<number>;
};

export function StackedThumbnail({ media, shownSince, depth, progress }: StackedThumbnailProps) {
  const place = useAnimatedStyle(() => {
    const steps = depth - 1 + progress.get();
    return {
      opacity: depth === 0 ? progress.get() : depth === 1 ? 1 : 1 - progress.get(),
      transform: [
        { translateY: -CAROUSEL_OFFSET_STEP * steps },
        { scale: 1 - CAROUSEL_SCALE_STEP * Math.max(0, steps) },
      ],
    };
  }, [depth]);
  // A film has no picture yet when it comes.
  const source = ModernFileHelper.getThumbnail(media);
  if (!source) return null;
  return (
    <Animated.View style={[styles.thumbnail, place]}>
      <Image source={`${source}?camera-${shownSince}`} contentFit="cover" fadeDuration={0} style={styles.picture} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  thumbnail: {
    position: 'absolute',
    width: THUMBNAIL_SIZE,
    height: THUMBNAIL_SIZE,
    borderRadius: Radius.SMALL,
    borderWidth: 2,
    borderColor: Color.WHITE,
    backgroundColor: Color.BLACK,
    overflow: 'hidden',
  },
  picture: { width: '100%', height: '100%' },
});
