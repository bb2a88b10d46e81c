/*
 * Builds three openers that take a sending context and lead to the camera, the gallery or a
 * document picker. Camera and gallery go through useEnsurePermission, the document picker doesn't.
 * Gallery files are put into a bucket before the MediaSender screen opens, whereas an upload is
 * requested for documents at once. toOpener wraps all three alike.
 */
import { useMemo } from 'react';
import { useDispatch } from 'react-redux';
import { useEnsurePermission } from 'shared/components/permissionRequester';
import { filePicker } from 'shared/core/files';
import { addFilesSenderBucket } from 'shared/core/modules/fileBucket';
import { uploadFilesRequest } from 'shared/core/modules/room';
import { uuid } from 'shared/core/runtime/device';
import type { MediaSenderContext } from 'shared/core/runtime/helpers';
import { navigationService } from 'shared/core/runtime/navigationService';

/** Without a place to send to, they do nothing. */
export type MediaOpener = Record<
  'openCamera' | 'openGallery' | 'openFilePicker',
  (context?: MediaSenderContext) => Promise<void>
>;

/** The ways to choose photos, videos and documents for a room, a record or a directory. */
export function useMedia(): MediaOpener {
  const dispatch = useDispatch();

  const openCamera = useEnsurePermission(
    (context: MediaSenderContext) =>
      navigationService.navigate('Camera', { context, preventRecording: context.type === 'modularFolder' }),
    'camera',
    'take-picture',
  );

  const openGallery = useEnsurePermission(
    async (context: MediaSenderContext) => {
      // A modular folder gets images only, in line with the camera, which is told to prevent
      // recording there.
      const files = await (context.type === 'modularFolder' ? filePicker.pickImages() : filePicker.pickMedias());
      if (!files) return;
      // The navigation parameters don't carry the files, so they are put into the store first.
      dispatch(addFilesSenderBucket({ context, files }));
      navigationService.navigate('MediaSender', {
        context,
        shouldDeleteFilesOnBack: true,
        backButton: { name: 'Camera', options: { context } },
        allowAdd: true,
      });
    },
    'photo_library',
    'select-media',
  );

  return useMemo(() => {
    const openFilePicker = async (context: MediaSenderContext) => {
      const files = await filePicker.pickDocuments();
      if (!files) return;
      // Each file gets an id of its own before the request, so that two copies of one document
      // stay distinct.
      dispatch(uploadFilesRequest({ context, files: files.map((file) => ({ ...file, optimisticId: uuid() })) }));
    };
    const toOpener = (open: (context: MediaSenderContext) => Promise<void>) => async (context?: MediaSenderContext) => {
      if (!context) return;
      // A failure ends here in the log: the caller's promise still resolves and tells nothing of
      // it.
      await open(context).catch((error) => console.error('openGallery error', error));
    };
    return {
      openCamera: toOpener(openCamera),
      openGallery: toOpener(openGallery),
      openFilePicker: toOpener(openFilePicker),
    };
  }, [dispatch, openCamera, openGallery]);
}
