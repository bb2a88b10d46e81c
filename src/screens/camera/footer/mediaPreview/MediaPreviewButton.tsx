import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useLayoutEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { cancelAnimation, useSharedValue, withTiming } from 'react-native-reanimated';
import type { ModernFile } from 'shared/core/files';
import { ColorStyle, Icon, PixelSize, Pressable, Radius, Spacing, Text } from 'shared/uiKit';
import { animationDurations } from 'shared/uiKit/theme';
import { StackedThumbnail, THUMBNAIL_SIZE } from './StackedThumbnail';

/** The third one fades away under the two that stay. */
const STACK_HEIGHT = 3;

type MediaPreviewButtonProps = {
  accessibilityLabel: string;
  /** The oldest first. */
  medias: readonly ModernFile[];
  onPress: () => void;
};

/** The latest captures and their number. A new one slides onto the stack. */
export function MediaPreviewButton({ accessibilityLabel, medias, onPress }: MediaPreviewButtonProps) {
  const carouselAnimatedValue = useSharedValue(0);
  // What was drawn on a photo meanwhile has kept its address, under which the device remembers the old look.
  const [shownSince, setShownSince] = useState(Date.now);
  useFocusEffect(useCallback(() => setShownSince(Date.now()), []));
  const last = medias.at(-1);
  const lastPath = last?.path;
  // biome-ignore lint/correctness/useExhaustiveDependencies: another picture on top is what starts it
  useLayoutEffect(() => {
    cancelAnimation(carouselAnimatedValue);
    carouselAnimatedValue.set(0);
    carouselAnimatedValue.set(withTiming(1, { duration: animationDurations.CAMERA_PREVIEW_CAROUSEL }));
  }, [lastPath, carouselAnimatedValue]);

  if (!last) return null;
  const stack = medias.slice(-STACK_HEIGHT);
  return (
    <Pressable
      accessibilityLabel={accessibilityLabel}
      onPress={() => onPress()}
      hitSlop={Spacing.S8}
      style={styles.button}
    >
      {stack.map((media, index) => (
        <StackedThumbnail
          key={media.path}
          media={media}
          shownSince={shownSince}
          depth={stack.length - 1 - index}
          progress={carouselAnimatedValue}
        />
      ))}
      {last.contentType === 'video' && (
        <View style={styles.play} pointerEvents="none">
          <Icon name="play" color="WHITE" />
        </View>
      )}
      <View style={styles.badge}>
        <Text color="WHITE" weight="bold" allowFontScaling={false}>
          {medias.length}
        </Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { width: THUMBNAIL_SIZE, height: THUMBNAIL_SIZE },
  play: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  badge: {
    position: 'absolute',
    top: -10,
    right: -10,
    width: PixelSize.S32,
    height: PixelSize.S32,
    borderRadius: Radius.MAXIMUM,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: ColorStyle.ACTION_CTA,
  },
});
