/*
 * Leads from a sent photo through the photo editor to the screen that sends media. A press waits
 * for the copy on the device, `open` hands its path to the editor from the context, and `onDone`
 * gets the path of the finished drawing. `stage` then turns that into a new file for the same
 * destination as the upload context names. The editor is drawn outside the photo's page, so its
 * callbacks may run after that page is gone.
 */
import { use } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { type LocalCopy, useOnceThere } from 'shared/components/fileRows';
import type { ImageAttachment } from 'shared/core/domain/attachment';
import { FileAllocator, FileStorageError, fileAllocator, imageHelper, ModernFileHelper } from 'shared/core/files';
import { showError } from 'shared/core/modules/alert';
import { addFilesSenderBucket } from 'shared/core/modules/fileBucket';
import { trackEvent } from 'shared/core/runtime/analytics';
import type { MediaSenderContext } from 'shared/core/runtime/helpers';
import { navigationService } from 'src/navigation';
import { EditPhotoContext } from './EditPhotoContext';

type OpenPhotoEditorOptions = {
  picture: ImageAttachment;
  copy: LocalCopy;
  uploadContext: MediaSenderContext;
  onClose: () => void;
};

/** Lets people draw on a photo that was sent, and send it anew. */
export function useOpenPhotoEditor({ picture, copy, uploadContext, onClose }: OpenPhotoEditorOptions) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const edit = use(EditPhotoContext);

  // The order counts: the file goes into the bucket before the sending screen opens on the same
  // context, and the carousel closes last. If a step throws, the later ones don't run, so a
  // failure before that leaves the carousel open.
  function stage(path: string): void {
    const { original, geolocation, size } = picture;
    // The new file keeps the name and place of the photo. Its quality follows from the photo's
    // dimensions, or is 'standard' when they aren't known.
    const file = ModernFileHelper.image(original.filename, path, {
      coordinates: geolocation?.coords,
      quality: size ? imageHelper.getQualityFromDimension(size) : 'standard',
    });
    dispatch(addFilesSenderBucket({ context: uploadContext, files: [file] }));
    navigationService.navigate('MediaSender', {
      context: uploadContext,
      backButton: 'back',
      shouldDeleteFilesOnBack: true,
      allowAdd: true,
    });
    onClose();
  }
  const onDone = (path: string) => {
    trackEvent({ eventName: 'Confirm Annotation' });
    try {
      stage(path);
    } catch (error) {
      console.error('Cannot send what was drawn on', error);
      // Only a storage failure is shown to the person, as lack of space; other errors are just
      // logged.
      if (error instanceof FileStorageError)
        dispatch(showError({ title: t('errorSending'), message: t('noSpaceLeft') }));
    }
  };
  const open = async (imagePath: string) => {
    trackEvent({ eventName: 'Click On Annotation' });
    try {
      // What waits to be sent leaves the device as soon as it has arrived, also while somebody draws on it.
      const isWaiting = FileAllocator.isLocalPath(picture.original.downloadUrl);
      // A photo whose address is a local path is still waiting, so the editor gets a copy of its
      // own. One with a remote address is opened straight from the path it was given.
      const path = isWaiting ? await fileAllocator.temporaryCopy(imagePath) : imagePath;
      edit(path, { onDone, onCancel() {} }, picture.original.downloadUrl);
    } catch (error) {
      console.error('Cannot draw on a photo', error);
    }
  };
  // `press` takes no path itself: the callback receives it once the copy is there, and `isAwaited`
  // lets the button show the wait.
  const { press, isAwaited } = useOnceThere(copy, (imagePath) => void open(imagePath));
  return { edit: press, isAwaited };
}
