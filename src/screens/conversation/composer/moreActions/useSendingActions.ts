/*
 * Leads from the composer to the screens for taking or captioning media, once the permission has
 * been ensured. Both hooks pack the room and the answered message into a context for the next
 * screen; no message is sent here.
 */
import { useDispatch } from 'react-redux';
import { useEnsurePermission } from 'shared/components/permissionRequester';
import { filePicker } from 'shared/core/files';
import { addFilesSenderBucket } from 'shared/core/modules/fileBucket';
import type { MediaSenderContext } from 'shared/core/runtime/helpers';
import { navigationService } from 'src/navigation';
import { useAnswering } from './useAnswering';

export function useOpenCamera(roomId: string): () => Promise<void> {
  const { getAnswerTo, endAnswer } = useAnswering(roomId);
  return useEnsurePermission(
    () => {
      // Built before endAnswer, which unsets the answered message; from then on only the context
      // carries its id.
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
        // Without files no screen opens, and the message being answered stays so.
        if (!files) return;
        const context: MediaSenderContext = { type: 'room', roomId, answerTo: getAnswerTo() };
        // The files go into the bucket before the navigation, under the same context that the
        // screen receives.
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
