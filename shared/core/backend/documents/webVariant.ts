import { isNative } from '../../runtime/isNative';
import type { CollectionDocument, CollectionName, CollectionSnapshot } from './database';

// A web app's pages lose their connection, and share a cache that other tabs write to. The phone app needs none of this.

const HOLD_MS = 2000;

/** A page's cache may hold one document of a list and not know the others. */
const isSnapshotLikelyBuggy = ({ size, metadata }: CollectionSnapshot<CollectionName>): boolean =>
  !isNative() && size === 1 && metadata.fromCache;

/** Gives the whole list time to arrive before a snapshot that is likely wrong is handed on. */
export function debounceBuggySnapshots<Name extends CollectionName>(
  next: (snapshot: CollectionSnapshot<Name>) => void,
): (snapshot: CollectionSnapshot<Name>) => void {
  let held: ReturnType<typeof setTimeout> | undefined;
  return (snapshot) => {
    clearTimeout(held);
    if (isSnapshotLikelyBuggy(snapshot)) held = setTimeout(next, HOLD_MS, snapshot);
    else next(snapshot);
  };
}

/** A firewall that blocks the database's connection leaves a page with an empty cache. */
export const isBlockedByFirewall = ({ exists, metadata }: CollectionDocument<'users'>): boolean =>
  !isNative() && !exists && metadata.fromCache;

let mustSimulateFirewall = !isNative() && location.hash === '#SIMULATE_FIREWALL';

/** True once, for a page opened to see what it does behind such a firewall. */
export function takeFirewallSimulation(): boolean {
  const isSimulated = mustSimulateFirewall;
  mustSimulateFirewall = false;
  return isSimulated;
}
