/*
 * Turns the status changes of one stored loader into callbacks. The selector gives the current
 * loader, a ref keeps the one before it, and an effect compares the two.
 */
import { useEffect, useRef } from 'react';
import { useSelector } from 'react-redux';
import { type Loader, LoaderStatus, selectLoader } from 'shared/core/modules/loader';
import { useLatest } from 'shared/uiKit/hooks';

type LoaderCallbacks = {
  onLoading?: () => void;
  onSuccess?: () => void;
  onFailure?: () => void;
  /** It was cleared, however it went. */
  onEnd?: () => void;
};

const callbackNames = {
  [LoaderStatus.LOADING]: 'onLoading',
  [LoaderStatus.SUCCESS]: 'onSuccess',
  [LoaderStatus.FAILURE]: 'onFailure',
} as const;

/** Follows a loader whose id others know as well. */
export function useLoaderState(loaderId: string, callbacks: LoaderCallbacks = {}) {
  const loader = useSelector(selectLoader(loaderId));
  const latest = useLatest(callbacks);
  const previous = useRef<Loader>(undefined);
  useEffect(() => {
    const before = previous.current;
    previous.current = loader;
    // Needs a loader before and none now, so an id without one at first ends nothing.
    if (before && !loader) latest.current.onEnd?.();
    // Compares statuses, not objects: LOADING to LOADING calls nothing again. A loader already
    // there at mount is reported at once.
    if (loader && loader.status !== before?.status) latest.current[callbackNames[loader.status]]?.();
  }, [latest, loader]);
  return { loader, loading: loader?.status === LoaderStatus.LOADING };
}
