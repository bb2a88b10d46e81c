/*
 * Supplies the three steps that useRecordButton calls, carried out with audioService and the
 * store. Starting opens the recorder, stopping turns the finished recording into a sent message,
 * and discarding cancels it and says so. Failures to start or to keep the recording are shown to
 * the user here.
 */
import { useEffect, useMemo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { showError, showInfo } from 'shared/core/modules/alert';
import { actions, selectors } from 'shared/core/modules/message';
import { HapticService } from 'shared/core/modules/notifications';
import { sendAudioMessage } from 'shared/core/modules/sending';
import { uuid } from 'shared/core/runtime/device';
import { useLatest } from 'shared/uiKit/hooks';
import { audioService } from './audioService';
import type { RecordingSteps } from './useRecordButton';

/**
 * Anything can be thrown, so what is not an Error is turned into text.
 */
const toMessage = (error: unknown) => (error instanceof Error ? error.message : String(error));

/** Records a voice message and sends it into the room, as the answer to a message if one is being answered. */
export function useVoiceMessage(roomId: string): RecordingSteps {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const answeredMessage = useLatest(useSelector(selectors.selectReplyingSourceMessage(roomId)));
  // Lowered by each start and raised by a discard. stopRecording looks at it after its wait, so a
  // discard that comes in between still prevents sending.
  const isDiscarded = useRef(false);
  // A conversation that closes while the recorder is still starting leaves no microphone open.
  useEffect(() => () => void audioService.cancelRec().catch(() => {}), []);
  return useMemo(
    () => ({
      async startRecording() {
        isDiscarded.current = false;
        try {
          // False means that it was cancelled while starting, which is no error and shows no
          // message.
          return await audioService.startRec();
        } catch (error) {
          dispatch(showInfo({ title: t('audioRecordError'), message: toMessage(error) }));
          // Thrown on so that the button learns of it and returns to rest.
          throw error;
        }
      },
      async stopRecording() {
        const { path, discarded } = await audioService.stopRec();
        if (isDiscarded.current) return;
        // Nobody may believe that it was sent.
        if (discarded || !path) return void dispatch(showInfo({ title: t('audioRecordError') }));
        // The answered message is read now, so a choice made while speaking counts. It is unset
        // only after the message has taken its id.
        dispatch(sendAudioMessage({ roomId, path, optimisticId: uuid(), answerTo: answeredMessage.current?.id }));
        dispatch(actions.unsetReplyingSourceMessage(roomId));
      },
      async discardRecord() {
        // Flag and message come first because cancelRec rejects when nothing was started, and the
        // user must be told even then.
        isDiscarded.current = true;
        HapticService.renderFeedback('error').catch(console.error);
        dispatch(showError({ title: t('audioRecord'), message: t('audioDiscarded') }));
        await audioService.cancelRec();
      },
    }),
    [dispatch, t, roomId, answeredMessage],
  );
}
