/*
 * Measures the file cache on mount and after each attempt to clear it, and keeps only whether
 * anything is there.
 */
import { useCallback, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { temporaryFileRegistry } from 'shared/core/files';
import { showError } from 'shared/core/modules/alert';

/** What the device keeps of the files that people have looked at, and the way to make room. */
export function useFileCache() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const [hasFiles, setHasFiles] = useState(false);
  const [isClearing, setClearing] = useState(false);

  const look = useCallback(async () => {
    try {
      // When the reading fails, the last known value stays. On mount that is false, so the button
      // to clear remains disabled.
      setHasFiles((await temporaryFileRegistry.getSize()) > 0);
    } catch (error) {
      console.error('Cannot read the size of the file cache', error);
    }
  }, []);
  useEffect(() => void look(), [look]);

  const clear = async () => {
    setClearing(true);
    try {
      await temporaryFileRegistry.clear();
    } catch (error) {
      console.error('Cannot empty the file cache', error);
      dispatch(showError({ title: t('internalError') }));
    }
    setClearing(false);
    // Runs after a failure too: files that are still there keep hasFiles true, and people can try
    // again.
    await look();
  };
  return { hasFiles, isClearing, clear };
}
