/*
 * Wraps its children in a button that opens a stored file. The fetch starts with the first render,
 * not with the press; useOnceThere then decides whether a press opens the copy at once or waits
 * for it, and either way open gets a path on the device. While a press waits, the children are
 * dimmed under a spinner.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { fileSaver } from 'shared/core/files';
import { showInfo } from 'shared/core/modules/alert';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Preloader, Pressable } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { useLocalCopy } from './useLocalPathFromFilePath';
import { useOnceThere } from './useOnceThere';

type DocumentLoaderProps = {
  downloadUrl: string;
  filename: string;
  /** From where people open it, as analytics call that place. */
  trackingSource: string;
  type?: 'view' | 'download';
  onLongPress?: () => void;
  children?: ReactNode;
};

/** Opens a stored file in the phone's viewer. It's fetched while people still look for it. */
export function DocumentLoader({ downloadUrl, filename, trackingSource, onLongPress, children }: DocumentLoaderProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();

  async function open(path: string): Promise<void> {
    trackEvent({ eventName: 'Open Document', source: trackingSource, document_name: filename });
    try {
      // Awaited within the try, since a rejection would otherwise pass by the catch and nobody
      // would be told.
      await fileSaver.viewDocument(path, filename);
    } catch (error) {
      console.error('Cannot open a document', error);
      // An error with an empty message is shown by its string form, such as "Error", so that the
      // alert has some text.
      const message = error instanceof Error && error.message ? error.message : String(error);
      dispatch(showInfo({ title: t('errorTitle'), message }));
    }
  }
  // No one waits for the promise of open, which reports a failing viewer itself.
  const { isAwaited, press } = useOnceThere(useLocalCopy(downloadUrl), (path) => void open(path));
  return (
    <Pressable
      accessibilityLabel={t('openDocument')}
      accessibilityHint={filename}
      style={dimmedWhilePressed(undefined)}
      onLongPress={onLongPress}
      onPress={press}
    >
      <View style={isAwaited && styles.awaited}>{children}</View>
      {isAwaited && <Preloader absoluteFill transparent size="small" />}
    </Pressable>
  );
}

const styles = StyleSheet.create({ awaited: { opacity: 0.3 } });
