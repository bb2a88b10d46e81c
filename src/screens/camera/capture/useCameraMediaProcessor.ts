import { useDispatch } from 'react-redux';
import { fileAllocator, galleryHandler, imageHelper, type ModernFile, ModernFileHelper } from 'shared/core/files';
import { addFilesSenderBucket } from 'shared/core/modules/fileBucket';
import { geolocationService } from 'shared/core/positionWatcher';
import { uuid } from 'shared/core/runtime/device';
import { getExtension, type MediaSenderContext } from 'shared/core/runtime/helpers';
import type { CapturedMedia } from '../implementations';
import { CameraSignalContext, useSafeContext } from '../state';

async function describe({ type, path }: CapturedMedia): Promise<ModernFile> {
  const filename = `${uuid()}.${getExtension(path)}`;
  const size = await fileAllocator.size(path);
  // A film that ended before its first picture.
  if (size === 0) throw new Error('The capture is empty');
  // Where it was taken may take a while to be known. Whoever sends the file asks for it by this id.
  const locate = () => ({ coordinatesRequestId: geolocationService.getWatchedPositionRequestId() });
  if (type === 'video') return { ...ModernFileHelper.video(filename, path, { size }), ...locate() };
  const quality = await imageHelper.getQuality(path);
  return { ...ModernFileHelper.image(filename, path, { size, quality }), ...locate() };
}

/** Gives the function that puts a capture among the files that wait to be sent. */
export function useCameraMediaProcessor({ uploadAttachmentContext }: { uploadAttachmentContext: MediaSenderContext }) {
  const dispatch = useDispatch();
  const { isDiscarded } = useSafeContext(CameraSignalContext);
  return async (media: CapturedMedia): Promise<void> => {
    const file = await describe(media);
    if (isDiscarded.peek()) {
      await fileAllocator.delete(media.path);
      throw new Error('The captures were thrown away meanwhile');
    }
    galleryHandler
      .autoSaveToGallery(media.path)
      .catch((error) => console.error('Cannot copy a capture to the gallery', error));
    dispatch(addFilesSenderBucket({ context: uploadAttachmentContext, files: [file] }));
  };
}
