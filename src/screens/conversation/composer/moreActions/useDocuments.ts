/*
 * Takes documents from the picker to the room in two steps, which share a begun draft and a tab
 * claim under the same id. Choosing puts the files in the store; the other hook finds them there,
 * asks, and then sends or discards them. The question therefore doesn't depend on the component
 * that opened the picker.
 */
import { useIsFocused } from '@react-navigation/native';
import { tabs } from 'platform/tabs';
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { filePicker, type ModernFile } from 'shared/core/files';
import { showError, showInfo } from 'shared/core/modules/alert';
import { type DraftSlice, DraftStateActions, selectBegun } from 'shared/core/modules/draft';
import { discardFile } from 'shared/core/modules/fileBucket';
import { sendFileMessage } from 'shared/core/modules/sending';
import { selectCurrentUserId } from 'shared/core/modules/user';
import { uuid } from 'shared/core/runtime/device';
import { useAnswering } from './useAnswering';

type ChosenDocuments = { files: readonly ModernFile[] };

/**
 * Both hooks must build the same id, or chosen documents would not be found. The room in it keeps
 * the documents of different conversations apart.
 */
const getDocumentsId = (roomId: string) => `documents ${roomId}`;

export function useChooseDocuments(roomId: string): () => Promise<void> {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const userId = useSelector(selectCurrentUserId);
  return async () => {
    // A failed pick is shown to the user and then ends like one without a result: nothing is
    // claimed or kept.
    const files = await filePicker.pickDocuments().catch((error) => {
      console.error('Pick documents', error);
      dispatch(showError({ title: t('sendDocumentError', { count: 1 }) }));
      return undefined;
    });
    if (!files || userId === undefined) return;
    const id = getDocumentsId(roomId);
    // No other tab is to ask about them.
    await tabs.claim(id);
    // Comes last, as the files in the store are what makes the effect of useSendChosenDocuments
    // ask.
    dispatch(DraftStateActions.keepBegun({ userId, id, value: { files } satisfies ChosenDocuments }));
  };
}

/**
 * Asks before chosen documents leave. Whoever is led elsewhere without an answer, or loses the app, is asked once they are
 * back.
 */
export function useSendChosenDocuments(roomId: string): void {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { getAnswerTo, endAnswer } = useAnswering(roomId);
  const userId = useSelector(selectCurrentUserId);
  const id = getDocumentsId(roomId);
  const files = useSelector((state: DraftSlice) => selectBegun<ChosenDocuments>(userId, id, state)?.files);
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused || !files || userId === undefined) return;
    // The claim may resolve after the cleanup has run. Without this flag, a screen that has lost
    // focus meanwhile would still bring up the question.
    let isOver = false;
    const count = files.length;
    const forget = () => {
      // Keeps the id without a value in place of the files. Both answers end here, and the claim
      // is given back.
      dispatch(DraftStateActions.keepBegun({ userId, id }));
      tabs.release(id);
    };
    const send = () => {
      try {
        // Read once before the loop, so three files all answer the same message; endAnswer follows
        // when all are dispatched.
        const answerTo = getAnswerTo();
        for (const file of files) dispatch(sendFileMessage({ roomId, optimisticId: uuid(), file, answerTo }));
        endAnswer();
      } catch (error) {
        const message = error instanceof Error ? error.message : String(error);
        dispatch(showInfo({ title: t('sendDocumentError', { count }), message }));
      }
      // Reached after an error too, so nobody is asked again about files of which some may already
      // have been dispatched.
      forget();
    };
    const throwAway = () => {
      forget();
      for (const { path } of files) void discardFile(path);
    };
    const ask = async () => {
      if (!(await tabs.claim(id)) || isOver) return;
      newConfirmationAlert({
        title: t('confirmSendDocumentTitle'),
        message: t('confirmSendDocumentMessage', { count }),
        confirmText: t('send'),
        style: 'default',
        onConfirm: send,
        onCancel: throwAway,
      });
    };
    ask().catch(console.error);
    return () => {
      isOver = true;
    };
  }, [isFocused, files, userId, id, roomId, dispatch, t, getAnswerTo, endAnswer]);
}
