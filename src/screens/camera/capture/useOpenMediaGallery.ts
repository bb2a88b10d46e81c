/*
 * Picks images from the phone, puts them in the sender bucket of the given context, and only then
 * moves on to the preview. The whole run is wrapped by `useEnsurePermission`, which is told that
 * it concerns the photo library.
 */
import { useDispatch } from 'react-redux';
import { useEnsurePermission } from 'shared/components/permissionRequester';
import { filePicker } from 'shared/core/files';
import { addFilesSenderBucket } from 'shared/core/modules/fileBucket';
import type { MediaSenderContext } from 'shared/core/runtime/helpers';

type OpenMediaGalleryOptions = { uploadContext: MediaSenderContext; onNavigateToPreview: () => void };

/** Gives the function that lets people add photos which the phone has already. */
export function useOpenMediaGallery({ uploadContext, onNavigateToPreview }: OpenMediaGalleryOptions) {
  const dispatch = useDispatch();
  const openGallery = async () => {
    try {
      const files = await filePicker.pickImages();
      // Without files nothing is dispatched, and the preview isn't opened.
      if (!files) return;
      dispatch(addFilesSenderBucket({ context: uploadContext, files }));
    } catch (error) {
      console.error('useOpenMediaGallery ::', error);
      return;
    }
    onNavigateToPreview();
  };
  return useEnsurePermission(openGallery, 'photo_library', 'camera-select-media');
}
