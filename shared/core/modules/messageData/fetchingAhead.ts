import { delay } from 'typed-redux-saga';
import { selectIsActive, selectNetwork } from '../app/selectors';
import type { AppSlice } from '../app/types';
import { SLOW_NETWORK_TYPE } from '../network/workflows';

/** A network that takes longer is left to what somebody waits for. */
export const SLOW_MS = 5000;
const PAUSE_MS = 30_000;

export function isNetworkFree(state: AppSlice): boolean {
  const { isInternetReachable, networkType } = selectNetwork(state);
  return isInternetReachable && networkType !== SLOW_NETWORK_TYPE && selectIsActive(state);
}

/** On a slow network, whoever opens a conversation mostly finds it free. */
export function* leaveNetworkFree(startedAt: number, hasCome: boolean) {
  yield* delay(hasCome ? 3 * (performance.now() - startedAt) : PAUSE_MS);
}
