/*
 * Turns a failed capture into an error alert with haptic feedback, and shows a hint about
 * recording. Both messages are dispatched to the Redux store, while the discarded flag comes from
 * the shared camera signals.
 */
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { isPhoneFull } from 'shared/core/files';
import { showError, showInfo } from 'shared/core/modules/alert';
import { HapticService } from 'shared/core/modules/notifications';
import { CameraSignalContext, useSafeContext } from '../state';

/** Whoever has taken a picture walks on, believing to have it: if there is none, the phone says so. */
export function useCaptureReports() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { isDiscarded } = useSafeContext(CameraSignalContext);
  return {
    reportLostCapture(titleKey: 'cameraRecordError' | 'cameraTakePictureError', error: unknown): void {
      // A failure that arrives after the captures were discarded stays silent, since nobody
      // expects them any more.
      if (isDiscarded.peek()) return;
      dispatch(showError({ title: t(titleKey), message: isPhoneFull(error) ? t('noSpaceLeft') : undefined }));
      HapticService.renderFeedback('error').catch((failure) => console.error('Cannot give haptic feedback', failure));
    },
    explainRecording: () => void dispatch(showInfo({ title: t('camera.recordVideoHint') })),
  };
}
