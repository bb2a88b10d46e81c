import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { useEnsurePermission } from 'shared/components/permissionRequester';
import { filePicker } from 'shared/core/files';
import { showError, showInfo } from 'shared/core/modules/alert';
import { addFilesSenderBucket } from 'shared/core/modules/fileBucket';
import { sendFileMessage } from 'shared/core/modules/sending';
import { uuid } from 'shared/core/runtime/device';
import type { MediaSenderContext } from 'shared/core/runtime/helpers';
import { navigationService } from 'src/navigation';
import { useAnswering } from './useAnswering';

export function useOpenCamera(roomId: string): () => Promise<void> {
  const { getAnswerTo, endAnswer } = useAnswering(roomId);
  return useEnsurePermission(
    () => {
      const context: MediaSenderContext = { type: 'room', roomId, answerTo: getAnswerTo() };
      endAnswer();
      navigationService.navigate('Camera', { context });
    },
    'camera',
    'take-picture',
  );
}

/** Photos and videos are looked at and captioned before they leave. */
export function useSendFromLibrary(roomId: string): () => Promise<void> {
  const dispatch = useDispatch();
  const { getAnswerTo, endAnswer } = useAnswering(roomId);
  return useEnsurePermission(
    async () => {
      try {
        const files = await filePicker.pickMedias();
        if (!files) return;
        const context: MediaSenderContext = { type: 'room', roomId, answerTo: getAnswerTo() };
        dispatch(addFilesSenderBucket({ context, files }));
        endAnswer();
        navigationService.navigate('MediaSender', {
          context,
          shouldDeleteFilesOnBack: true,
          backButton: 'back',
          allowAdd: true,
        });
      } catch (error) {
        console.error('Cannot send from the library', error);
      }
    },
    'photo_library',
    'select-media',
  );
}

export function useSendDocuments(roomId: string): () => Promise<void> {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { getAnswerTo, endAnswer } = useAnswering(roomId);
  return async () => {
    const files = await filePicker.pickDocuments().catch((error) => {
      console.error('Pick documents', error);
      dispatch(showError({ title: t('sendDocumentError', { count: 1 }) }));
      return undefined;
    });
    if (!files) return;
    const count = files.length;
    const send = () => {
      try {
        const answerTo = getAnswerTo();
        for (const file of files) dispatch(sendFileMessage({ roomId, optimisticId: uuid(), file, answerTo }));
        endAnswer();
      } catch (error) {
        const message = error instanceof Error ? error.message : String(error);
        dispatch(showInfo({ title: t('sendDocumentError', { count }), message }));
      }
    };
    newConfirmationAlert({
      title: t('confirmSendDocumentTitle'),
      message: t('confirmSendDocumentMessage', { count }),
      confirmText: t('send'),
      style: 'default',
      onConfirm: send,
    });
  };
}
