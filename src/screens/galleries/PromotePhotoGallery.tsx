import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { trackEvent } from 'shared/core/runtime/analytics';
import { DetailedActionCard, Spacing } from 'shared/uiKit';
import { usePresence } from 'shared/uiKit/motion/usePresence';
import { useRawNavigation } from 'src/navigation';

/** So far above its place it can't be seen. */
const VIEW_HEIGHT = 100;
/** Of that height. Who pushes the card farther up wants it gone. */
const DISMISS_TRANSLATION_RATIO = 0.25;

const elastic = Easing.elastic(1);
const showing = { duration: 350, easing: Easing.in(elastic) };
const hiding = { duration: 350, easing: Easing.out(elastic) };

/** Follows a finger upwards, and tells when it has gone far enough. */
function usePushUp(onClose: () => void) {
  const push = useSharedValue(0);
  const start = useSharedValue(0);
  const gesture = useMemo(
    () =>
      Gesture.Pan()
        .onStart(() => {
          start.set(push.get());
        })
        .onUpdate(({ translationY }) => {
          if (translationY <= 0) push.set(start.get() + translationY);
        })
        .onEnd(({ translationY }) => {
          if (translationY > 0) return;
          if (-translationY > VIEW_HEIGHT * DISMISS_TRANSLATION_RATIO) scheduleOnRN(onClose);
          else push.set(withSpring(0));
        }),
    [push, start, onClose],
  );
  return { push, gesture };
}

type PromotePhotoGalleryProps = { roomId: string; isVisible: boolean; onClose: () => void };

/** Offers whoever looks for something far back in a conversation to look among its photos. */
export function PromotePhotoGallery({ roomId, isVisible, onClose }: PromotePhotoGalleryProps) {
  const { t } = useTranslation();
  const navigation = useRawNavigation();
  const { push, gesture } = usePushUp(onClose);
  const { isDrawn, progress } = usePresence({
    open: isVisible,
    timing: isVisible ? showing : hiding,
    isInitiallyThere: true,
    onClosed: () => push.set(0),
  });
  const style = useAnimatedStyle(() => ({
    transform: [{ translateY: push.get() - VIEW_HEIGHT * (1 - progress.get()) }],
  }));
  if (!isDrawn) return null;

  const openGallery = () => {
    trackEvent({ eventName: 'Click On Open Gallery Card From Chat', room_id: roomId });
    navigation.navigate('PhotoTab', { roomId });
    onClose();
  };
  return (
    <GestureDetector gesture={gesture}>
      <Animated.View style={[styles.place, style]}>
        <DetailedActionCard
          title={t('promote.photoGallery.title')}
          subtitle={t('promote.photoGallery.subtitle')}
          withShadow
          onPress={openGallery}
        />
      </Animated.View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  // No wider than the card: beside it, fingers move the messages.
  place: { position: 'absolute', top: Spacing.S16, left: Spacing.S16, right: Spacing.S16 },
});
