import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { selectIsInternetReachable } from 'shared/core/modules/app';
import { useUpdate } from 'shared/uiKit/hooks';

/** A connection that broke for a moment may have cost the messages, and no report of the network says so. */
const RETRY_MS = 2000;

/** Tries again when the network returns, and a while after each failure. */
export function useRetries(retry: () => void, failureCount: number): void {
  const isInternetReachable = useSelector(selectIsInternetReachable);
  useUpdate(() => {
    if (isInternetReachable) retry();
  }, [isInternetReachable]);
  useEffect(() => {
    if (failureCount === 0 || !isInternetReachable) return;
    const timer = setTimeout(retry, RETRY_MS);
    return () => clearTimeout(timer);
  }, [failureCount, isInternetReachable, retry]);
}
