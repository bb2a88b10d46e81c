import { useCallback } from 'react';
import { useLatest, useMeshContext } from 'shared/uiKit/hooks';
import { useIsInFront, useNavigationService } from 'src/navigation';
import { CameraParamsSignalContext, CameraSignalContext, useSafeContext } from '../state';

/**
 * Gives the function that follows a capture, or a press on the captures' preview. It keeps what it was made with: whether
 * there were shots when the capture began decides if the camera stays for another one.
 */
export function useMediaPreviewNavigation(hasMultipleShots: boolean): (hasAdded: boolean) => void {
  const { isMultiShotEnabled, isProcessing } = useSafeContext(CameraSignalContext);
  const { uploadContext, savedCaption, uploadQuality } = useMeshContext(CameraParamsSignalContext);
  const navigationService = useNavigationService();
  const isInFront = useLatest(useIsInFront());
  return useCallback(
    (hasAdded) => {
      if (hasAdded && hasMultipleShots) {
        isProcessing.value = false;
        return;
      }
      // Whoever left while the photo was being taken finds it in the next camera.
      if (!isInFront.current()) return;
      navigationService.navigate('MediaSender', {
        transition: 'disabled',
        context: uploadContext,
        savedCaption,
        backButton: 'back',
        shouldDeleteFilesOnBack: !isMultiShotEnabled.peek() || !hasMultipleShots,
        allowAdd: true,
        uploadQuality,
      });
    },
    [
      hasMultipleShots,
      isInFront,
      isMultiShotEnabled,
      isProcessing,
      navigationService,
      savedCaption,
      uploadContext,
      uploadQuality,
    ],
  );
}
