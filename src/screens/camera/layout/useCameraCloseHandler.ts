import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from 'react-redux';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { fileAllocator, type ModernFile } from 'shared/core/files';
import {
  type FileBucketSlice,
  removeFilesSenderBucket,
  selectFilesInSenderBucket,
} from 'shared/core/modules/fileBucket';
import { useLatest } from 'shared/uiKit/hooks';
import { useNavigationService, useRouteService } from 'src/navigation';
import { type CameraParams, CameraSignalContext, useSafeContext } from '../state';

async function deleteFile({ path }: ModernFile): Promise<void> {
  try {
    await fileAllocator.delete(path);
  } catch (error) {
    // It costs some space. The user has no more use for it either way.
    console.error('Cannot delete a capture', error);
  }
}

/** Closes the camera. Where it gathers several shots, it asks before it throws them away. */
export function useCameraCloseHandler({ contextId }: { contextId: string }): () => true {
  const { t } = useTranslation();
  const store = useStore<FileBucketSlice>();
  const { isDiscarded, isMultiShotEnabled, isProcessing, isRecording } = useSafeContext(CameraSignalContext);
  const navigationService = useNavigationService();
  const routeService = useRouteService<CameraParams>();

  const getFiles = () => selectFilesInSenderBucket(contextId)(store.getState()).list;
  const closeCamera = () => {
    // It leaves downwards, wherever it came from. The screen needs a moment to hear of it.
    routeService.setParams({ transition: 'default' });
    setTimeout(() => navigationService.goBack('Camera'));
  };
  const throwShotsAway = async () => {
    isDiscarded.value = true;
    await Promise.all(getFiles().map(deleteFile));
    store.dispatch(removeFilesSenderBucket({ id: contextId, emptyAll: true }));
    closeCamera();
  };
  const latest = useLatest(() => {
    // What is just being taken counts too.
    const hasShots = getFiles().length > 0 || isProcessing.peek() || isRecording.peek();
    if (isMultiShotEnabled.peek() && hasShots) {
      newConfirmationAlert({ title: t('confirmDeleteShotsTitle'), onConfirm: throwShotsAway });
    } else closeCamera();
  });
  return useCallback(() => {
    latest.current();
    return true;
  }, [latest]);
}
