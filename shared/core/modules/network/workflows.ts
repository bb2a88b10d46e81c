/*
 * Keeps the network entry of the app state current from two sources: reports that come in through
 * a channel, and a fresh read at each changeAppState. Both end in the same saga, which compares
 * the news with the stored state to tell whether the network has improved.
 */
import { buffers, eventChannel } from 'redux-saga';
import { call, put, select, spawn, takeEvery, takeLatest } from 'typed-redux-saga';
import { type NetworkState, network } from '../../offline/network';
import { changeAppState, updateNetworkState } from '../app/actions';
import { selectNetwork } from '../app/selectors';

/** On the slowest networks only coming back at all counts as an improvement. */
export const SLOW_NETWORK_TYPE = '2g';

function* receiveNetworkState({ isInternetReachable, networkType }: NetworkState) {
  const previous = yield* select(selectNetwork);
  // From reachable 4g to 2g gives false, from unreachable to 2g gives true. Any other reachable
  // type gives true, even when nothing has changed.
  const hasImproved = isInternetReachable && (!previous.isInternetReachable || networkType !== SLOW_NETWORK_TYPE);
  yield* put(updateNetworkState({ isInternetReachable, networkType, hasImproved }));
}

/** The phone may have changed networks while the app could not listen. */
function* readNetworkState() {
  try {
    yield* call(receiveNetworkState, yield* call([network, 'getState']));
  } catch (error) {
    console.error('Cannot read the network state', error);
  }
}

export function* watchNetworkSaga() {
  const reports = eventChannel<NetworkState>(
    (report) => network.onStateChange.register(report),
    buffers.expanding<NetworkState>(),
  );
  yield* takeEvery(reports, receiveNetworkState);
  // A newer change cancels a read still under way, so an old answer can't replace a newer one.
  yield* takeLatest(changeAppState, readNetworkState);
}

export function* networkSaga() {
  yield* spawn(watchNetworkSaga);
}
