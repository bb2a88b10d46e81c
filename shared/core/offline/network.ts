/*
 * Reduces the platform's reachability reports to one small state, to be read once or listened to.
 */
import { type ReachabilityReport, reachability } from 'platform/network';
import { Listeners } from '../runtime/listeners';

export type NetworkState = {
  isInternetReachable: boolean;
  /** "non-cellular", or the generation of the cellular network: "2g", "4g"… */
  networkType: string;
};

/**
 * The caller settles what a missing answer means: a null reachability becomes false from
 * `getState` and true for the listeners of `onStateChange`.
 */
const toNetworkState = (
  { isInternetReachable, cellularGeneration = 'non-cellular' }: ReachabilityReport,
  whenUnknown: boolean,
): NetworkState => ({ isInternetReachable: isInternetReachable ?? whenUnknown, networkType: cellularGeneration });

export const network = {
  onStateChange: new Listeners<[NetworkState]>(),
  getState: async () => toNetworkState(await reachability.read(), false),
};

reachability.onReport((report) => {
  network.onStateChange.trigger(toNetworkState(report, true)).catch(console.error);
});
