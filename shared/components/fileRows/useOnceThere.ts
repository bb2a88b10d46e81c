import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { showError } from 'shared/core/modules/alert';
import { selectIsActive } from 'shared/core/modules/app';
import { navigationService } from 'shared/core/runtime/navigationService';
import { useLatest } from 'shared/uiKit/hooks';
import type { LocalCopy } from './useLocalPathFromFilePath';

/**
 * For a press that needs a file of the device. Pressed before it is there, it does its work as soon as it is, unless people
 * have gone elsewhere. Where the file doesn't come, they learn it: minutes later, nobody expects it to open.
 */
export function useOnceThere({ path, hasFailed, fetchAgain }: LocalCopy, act: (path: string) => void) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const [isAwaited, setAwaited] = useState(false);
  const isActive = useSelector(selectIsActive);
  const latest = useLatest(act);
  useEffect(() => (isAwaited ? navigationService.onceElsewhere(() => setAwaited(false)) : undefined), [isAwaited]);
  useEffect(() => {
    if (!isAwaited || !path || !isActive) return;
    setAwaited(false);
    latest.current(path);
  }, [isAwaited, path, isActive, latest]);
  useEffect(() => {
    if (!isAwaited || !hasFailed) return;
    setAwaited(false);
    dispatch(showError({ title: t('couldNotDownloadDocument') }));
  }, [isAwaited, hasFailed, dispatch, t]);
  const press = () => {
    if (path) return act(path);
    setAwaited(true);
    // The network may be back by now.
    fetchAgain();
  };
  return { isAwaited, press };
}
