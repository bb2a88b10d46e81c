import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { selectIsActive } from 'shared/core/modules/app';
import { navigationService } from 'shared/core/runtime/navigationService';
import { useLatest } from 'shared/uiKit/hooks';

/**
 * For a press that needs a file of the device. Pressed before it is there, it does its work as soon as it is, unless people
 * have gone elsewhere.
 */
export function useOnceThere(path: string | undefined, act: (path: string) => void) {
  const [isAwaited, setAwaited] = useState(false);
  const isActive = useSelector(selectIsActive);
  const latest = useLatest(act);
  useEffect(() => (isAwaited ? navigationService.onceElsewhere(() => setAwaited(false)) : undefined), [isAwaited]);
  useEffect(() => {
    if (!isAwaited || !path || !isActive) return;
    setAwaited(false);
    latest.current(path);
  }, [isAwaited, path, isActive, latest]);
  return { isAwaited, press: () => (path ? act(path) : setAwaited(true)) };
}
