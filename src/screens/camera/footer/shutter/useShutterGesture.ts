import { useMemo } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useLatest } from 'shared/uiKit/hooks';
import { CameraSignalContext, useSafeContext, useSignalValue } from '../../state';
import { giveLightFeedback } from '../giveLightFeedback';
import { type DragZoomContext, getDragZoom, startDragZoom } from './dragZoom';

export type ButtonStatus = 'default' | 'pressed' | 'long-pressed';

/** In points. */
const DRAG_BEGINS_AFTER = 50;
/** A thumb in a glove rolls while it presses. */
const STILL = 40;
/** In milliseconds. What is too long for a photo and too short for a film leads to nothing: there is as little of it as can be. */
const PAUSE_BEFORE_RECORDING = 50;
/** Where nobody films, a slow finger wants a photo too. */
const LONGEST_TAP = 10_000;

export type ShutterGestureOptions = {
  /** In milliseconds: so long must a press last. */
  delayBeforeRecording: number;
  preventRecording: boolean;
  onTakePhoto: () => void;
  onStartRecording: () => void;
  onStopRecording: () => void;
};

/** A tap takes a photo, a press films until the finger leaves. Meanwhile the finger zooms by going up and down. */
export function useShutterGesture({ delayBeforeRecording, preventRecording, ...given }: ShutterGestureOptions) {
  const camera = useSafeContext(CameraSignalContext);
  const zoom = useSignalValue(camera.zoom);
  const boundaries = useSignalValue(camera.zoomBoundaries);
  const latest = useLatest(given);
  const buttonStatus = useSharedValue<ButtonStatus>('default');
  const recordVideoGestureContext = useSharedValue<DragZoomContext | undefined>(undefined);

  const steps = useMemo(
    () => ({
      takePhoto() {
        giveLightFeedback();
        latest.current.onTakePhoto();
      },
      startRecording() {
        latest.current.onStartRecording();
        giveLightFeedback();
      },
      stopRecording: () => latest.current.onStopRecording(),
    }),
    [latest],
  );

  const gesture = useMemo(() => {
    const tap = Gesture.Tap()
      .maxDuration(preventRecording ? LONGEST_TAP : delayBeforeRecording - PAUSE_BEFORE_RECORDING)
      .onEnd((_event, isTap) => {
        if (isTap) scheduleOnRN(steps.takePhoto);
      });
    const longPress = Gesture.LongPress()
      .enabled(!preventRecording)
      .minDuration(delayBeforeRecording)
      .maxDistance(STILL)
      .shouldCancelWhenOutside(false)
      .onBegin(() => {
        buttonStatus.set('pressed');
      })
      // On the thread that hears of the finger's leaving: told a moment later, that one would find nothing to stop.
      .onStart(() => {
        buttonStatus.set('long-pressed');
        scheduleOnRN(steps.startRecording);
      });
    const drag = Gesture.Pan()
      .enabled(!preventRecording)
      .activeOffsetY(-DRAG_BEGINS_AFTER)
      .onStart(({ absoluteY }) => {
        if (zoom && boundaries) recordVideoGestureContext.set(startDragZoom(absoluteY, zoom.get(), boundaries));
      })
      .onUpdate(({ absoluteY }) => {
        const context = recordVideoGestureContext.get();
        if (!zoom || !boundaries || !context || buttonStatus.get() !== 'long-pressed') return;
        zoom.set(getDragZoom(absoluteY, context, boundaries));
      })
      // Comes at the end of every touch, whether or not the finger has moved.
      .onFinalize(() => {
        if (buttonStatus.get() === 'long-pressed') scheduleOnRN(steps.stopRecording);
        buttonStatus.set('default');
      });
    return Gesture.Exclusive(tap, Gesture.Simultaneous(longPress, drag));
  }, [boundaries, buttonStatus, delayBeforeRecording, preventRecording, recordVideoGestureContext, steps, zoom]);

  return { gesture, buttonStatus };
}
