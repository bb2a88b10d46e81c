import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { fileSaver } from 'shared/core/files';
import { showInfo } from 'shared/core/modules/alert';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Pressable } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { useLocalCopy } from './useLocalPathFromFilePath';

type DocumentLoaderProps = {
  downloadUrl: string;
  filename: string;
  /** From where people open it, as analytics call that place. */
  trackingSource: string;
  type?: 'view' | 'download';
  onLongPress?: () => void;
  children?: ReactNode;
};

/** Opens a stored file in the phone's viewer. It's fetched while people still look for it, and opens at once. */
export function DocumentLoader({ downloadUrl, filename, trackingSource, onLongPress, children }: DocumentLoaderProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { path, fetchAgain } = useLocalCopy(downloadUrl);

  async function open(): Promise<void> {
    // The network may be back by now.
    if (!path) return fetchAgain();
    trackEvent({ eventName: 'Open Document', source: trackingSource, document_name: filename });
    try {
      await fileSaver.viewDocument(path, filename);
    } catch (error) {
      console.error('Cannot open a document', error);
      const message = error instanceof Error && error.message ? error.message : String(error);
      dispatch(showInfo({ title: t('errorTitle'), message }));
    }
  }
  return (
    <Pressable
      accessibilityLabel={t('openDocument')}
      accessibilityHint={filename}
      style={dimmedWhilePressed(undefined)}
      onLongPress={onLongPress}
      onPress={() => void open()}
    >
      {children}
    </Pressable>
  );
}
