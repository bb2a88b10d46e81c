import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { FileStorageError } from 'shared/core/files';
import { showError } from 'shared/core/modules/alert';
import { HapticService } from 'shared/core/modules/notifications';

/** Says that a capture is lost: whoever has taken it would walk on, believing to have it. */
export function useReportLostCapture() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  return (titleKey: 'cameraRecordError' | 'cameraTakePictureError', error: unknown): void => {
    const message = error instanceof FileStorageError ? t('noSpaceLeft') : undefined;
    dispatch(showError({ title: t(titleKey), message }));
    HapticService.renderFeedback('error').catch((failure) => console.error('Cannot give haptic feedback', failure));
  };
}
