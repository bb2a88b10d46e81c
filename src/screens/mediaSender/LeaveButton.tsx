/*
 * Draws the button that leaves the preview, with a cross if the files are to be deleted and a
 * chevron otherwise; the leaving itself is up to `onPress`.
 */
import { useTranslation } from 'react-i18next';
import { PreviewActionButton } from './PreviewActionButton';
import type { MediaSenderParams } from './types';

type LeaveButtonProps = Pick<MediaSenderParams, 'shouldDeleteFilesOnBack'> & { onPress: () => void };

/** Shows whether the files stay. */
export function LeaveButton({ shouldDeleteFilesOnBack, onPress }: LeaveButtonProps) {
  const { t } = useTranslation();
  const icon = shouldDeleteFilesOnBack ? 'x-close' : 'chevron-left';
  return <PreviewActionButton accessibilityLabel={t('close')} icon={icon} onPress={onPress} />;
}
