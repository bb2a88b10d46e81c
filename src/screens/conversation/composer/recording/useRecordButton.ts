import { type RefObject, useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { usePermissionRequester } from 'shared/components/permissionRequester';
import { HapticService } from 'shared/core/modules/notifications';
import { Permissions, permissions } from 'shared/core/runtime/permissions';
import type { TextTimerHandle } from 'shared/uiKit';
import { useLatest } from 'shared/uiKit/hooks';
import { endLongPress } from 'shared/uiKit/phone/endLongPress';

/** `holded`: the finger has been down for long enough to mean it. */
export type RecordPressState = 'default' | 'holding' | 'holded';
export type RecordingState = 'starting' | 'started' | 'stopping' | 'stopped';

export type RecordingSteps = {
  /** Resolves to whether it is recording. */
  startRecording: () => Promise<boolean>;
  stopRecording: () => Promise<void>;
  discardRecord: () => Promise<void>;
};

export type RecordButtonOptions = RecordingSteps & {
  /** How long a finger is down before it counts as holding, in milliseconds. */
  longPressTimer: number;
  /** What is shorter was a mistake, in milliseconds. */
  minimumRecordLength: number;
};

const log = (error: unknown) => console.error('Voice recording', error);

/** Recording lasts for as long as a finger is held down, wherever it wanders meanwhile. */
export function useRecordButton(options: RecordButtonOptions, timer: RefObject<TextTimerHandle | null>) {
  const requestPermission = usePermissionRequester();
  const latest = useLatest(options);
  const [pressState, setPressState] = useState<RecordPressState>('default');
  const [recordingState, setRecordingState] = useState<RecordingState>('stopped');
  const isDown = useRef(false);
  /** Since when a finger waits for the recorder to be asked. */
  const waitsSince = useRef<number>(undefined);
  const isAllowed = useRef<Promise<boolean>>(undefined);
  const holdTimer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const touchDown = useCallback(async () => {
    isDown.current = true;
    // The question about the permission may come under the finger, and would go with it.
    endLongPress();
    waitsSince.current = performance.now();
    isAllowed.current = permissions
      .statusOf('audio_recording')
      .catch(log)
      .then((status) => Permissions.convertStatusToBoolean(status ?? undefined));
    if (!(await isAllowed.current)) {
      requestPermission('audio_recording', 'conversation-press-record-audio-message').catch(log);
      return;
    }
    if (!isDown.current) return;
    setPressState('holding');
    HapticService.renderFeedback('info-light').catch(log);
    clearTimeout(holdTimer.current);
    holdTimer.current = setTimeout(() => setPressState('holded'), latest.current.longPressTimer);
  }, [latest, requestPermission]);

  const touchUp = useCallback(async () => {
    isDown.current = false;
    clearTimeout(holdTimer.current);
    setPressState('default');
    // A busy phone may not have come to the recorder yet: whoever has spoken must hear that nothing was recorded.
    const waited = waitsSince.current === undefined ? 0 : performance.now() - waitsSince.current;
    const isUnheard = recordingState === 'stopped' && waited > latest.current.longPressTimer;
    if (recordingState !== 'starting' && !(isUnheard && (await isAllowed.current))) return;
    latest.current.discardRecord().catch(log);
    setRecordingState('stopped');
  }, [latest, recordingState]);

  const start = useCallback(async () => {
    waitsSince.current = undefined;
    setRecordingState('starting');
    try {
      // Otherwise the finger has left, and the button is at rest.
      if (!(await latest.current.startRecording())) return;
      HapticService.renderFeedback('info-medium').catch(log);
      setRecordingState('started');
    } catch (error) {
      log(error);
      setRecordingState('stopped');
      // Or it would be asked again and again for as long as the finger stays.
      setPressState('default');
    }
  }, [latest]);

  const stop = useCallback(async () => {
    setRecordingState('stopping');
    const { minimumRecordLength, discardRecord, stopRecording } = latest.current;
    const isMistake = (timer.current?.currentMilliseconds ?? 0) < minimumRecordLength;
    await (isMistake ? discardRecord() : stopRecording()).catch(log);
    setRecordingState('stopped');
  }, [latest, timer]);

  useEffect(() => {
    if (pressState === 'holded' && recordingState === 'stopped') void start();
    if (pressState !== 'holded' && recordingState === 'started') void stop();
  }, [pressState, recordingState, start, stop]);

  useEffect(() => () => clearTimeout(holdTimer.current), []);

  // A notification or a colleague may close the conversation under the finger. What was said until then is sent, before
  // its screen gives up the microphone.
  const isRecording = useLatest(recordingState === 'started');
  useLayoutEffect(
    () => () => {
      if (isRecording.current) latest.current.stopRecording().catch(log);
    },
    [isRecording, latest],
  );

  return { pressState, recordingState, touchDown, touchUp };
}
