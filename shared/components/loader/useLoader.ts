import { useEffect, useMemo } from 'react';
import { useSelector } from 'react-redux';
import { type Loader, LoaderStatus, selectLoader } from 'shared/core/modules/loader';
import { useLatest } from 'shared/uiKit/hooks';

type LoaderOptions = {
  /** What the id begins with. */
  prefix?: string;
  /** What it ends with: a time in milliseconds. */
  ts?: number;
  /** Told at first, and whenever it changes. */
  onLoading?: (loading: boolean) => void;
  onSuccess?: () => void;
  onFailure?: (error: unknown) => void;
};

type FollowedLoader = { loaderId: string; loading: boolean; loader: Loader | undefined };

/** A loader of the screen's own, for the actions that it dispatches. Nothing that ran before shows in it. */
export function useLoader({ prefix, ts, ...callbacks }: LoaderOptions = {}): FollowedLoader {
  const loaderId = useMemo(() => `${prefix ?? Math.random().toString(36).slice(2)}_${ts || Date.now()}`, [prefix, ts]);
  const loader = useSelector(selectLoader(loaderId));
  const loading = loader?.status === LoaderStatus.LOADING;
  const latest = useLatest(callbacks);
  useEffect(() => void latest.current.onLoading?.(loading), [latest, loading]);
  useEffect(() => {
    if (loader?.status === LoaderStatus.SUCCESS) latest.current.onSuccess?.();
    if (loader?.status === LoaderStatus.FAILURE) latest.current.onFailure?.(loader.error);
  }, [latest, loader]);
  return { loaderId, loading, loader };
}
