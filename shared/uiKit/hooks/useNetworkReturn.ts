import { useEffect } from 'react';
import { useLatest } from './values';

/** Runs the callback each time the network is there again. */
export function useNetworkReturn(callback: () => void): void {
  const latest = useLatest(callback);
  useEffect(() => {
    // Only now: whoever imports it begins to watch the network.
    const { reachability } = require('platform/network') as typeof import('platform/network');
    let wasLost = false;
    return reachability.onReport(({ isInternetReachable }) => {
      if (isInternetReachable && wasLost) latest.current();
      wasLost = isInternetReachable === false;
    });
  }, [latest]);
}
