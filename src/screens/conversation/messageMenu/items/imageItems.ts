/*
 * Adds a row to photo messages that leads from the sent photo to a new one. A press fetches a
 * local file, reads its quality and opens the editor; the edited file then goes into the sender
 * bucket and the `MediaSender` screen opens. The message itself stays as it was. What fails before
 * the editor is open is logged and shown as an error.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import type { PhotoEditorCallbacks } from 'shared/components/photoEditor';
import type { ImageAttachment } from 'shared/core/domain/attachment';
import type { UserMessage } from 'shared/core/domain/message';
import {
  announcePreparation,
  FileAllocator,
  fileAllocator,
  imageHelper,
  ModernFileHelper,
  type UploadQuality,
} from 'shared/core/files';
import { showError } from 'shared/core/modules/alert';
import { addFilesSenderBucket } from 'shared/core/modules/fileBucket';
import { MessageHelper } from 'shared/core/modules/message';
import type { MediaSenderContext } from 'shared/core/runtime/helpers';
import { navigationService } from 'src/navigation';
import type { MessageMenuItems } from './types';

/** Shows the photo of this path over everything, to be drawn on. */
export type OpenPhotoEditor = (path: string, callbacks: PhotoEditorCallbacks, photo?: string) => void;

/** Lets somebody draw on a photo and send it anew. */
export function useImageItems(
  roomId: string,
  message: UserMessage,
  openPhotoEditor: OpenPhotoEditor,
): MessageMenuItems {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  return useMemo(() => {
    if (!MessageHelper.isImage(message) || !message.attachment) return [];
    const { attachment } = message;
    // The bucket is filled before the screen opens, so the file is there on arrival. Both steps
    // get the same context, which ties the file to the room.
    const stage = (path: string, quality: UploadQuality) => {
      const context: MediaSenderContext = { type: 'room', roomId };
      const file = toFile(attachment, path, quality);
      dispatch(addFilesSenderBucket({ context, files: [file] }));
      navigationService.navigate('MediaSender', {
        context,
        allowAdd: false,
        backButton: 'back',
        shouldDeleteFilesOnBack: true,
      });
    };
    const annotate = async () => {
      // Whoever doesn't wait for the photo isn't led back to it.
      let isHere = true;
      // Registered before the wait below, so that leaving during the download is noticed.
      navigationService.onceElsewhere(() => {
        isHere = false;
      });
      try {
        const { downloadUrl } = attachment.original;
        // `announcePreparation()` is called as soon as the fetch has begun, and the function it
        // returns runs when the fetch settles, whether it succeeded or failed.
        const path = await fileAllocator.temporaryIfNeeded(downloadUrl).finally(announcePreparation());
        // Ends quietly, without an error alert, when the user has gone elsewhere or the path isn't
        // a local one.
        if (!isHere || !FileAllocator.isLocalPath(path)) return;
        // Read from the photo before anybody draws on it, and carried over to the edited file in
        // `stage`.
        const quality = await imageHelper.getQuality(path);
        openPhotoEditor(path, { onCancel() {}, onDone: (edited) => stage(edited, quality) }, downloadUrl);
      } catch (error) {
        console.error('Cannot draw on a photo', error);
        dispatch(showError({ title: t('error') }));
      }
    };
    return [{ label: t('annotate'), icon: 'edit-04', onPress: () => void annotate() }];
  }, [t, dispatch, openPhotoEditor, roomId, message]);
}

/**
 * The new file keeps the name and coordinates of the original; without a geolocation the
 * coordinates are undefined. It may stand below the hook because it is called on a press, long
 * after the module has loaded.
 */
const toFile = ({ original, geolocation }: ImageAttachment, path: string, quality: UploadQuality) =>
  ModernFileHelper.image(original.filename, path, { coordinates: geolocation?.coords, quality });
