/*
 * Follows planning data for as long as it is subscribed to, and hands what arrives to the offline
 * bundles' `receive` actions, indexed by id. The sagas give `takeCountedDeep` a pair of actions, a
 * worker that runs `follow`, and a function that makes a key of the payload fields that tell one
 * subscription from another.
 */
import { put, select, spawn } from 'typed-redux-saga';
import { takeCountedDeep } from '../../runtime/sagaHelpers';
import { follow } from '../user/follow';
import { AssignationDetailsActions, AssignationDetailsStateActions, ResourceActions } from './actions';
import { OfflineAssignationDetailsStateActions, OfflineResourceStateActions } from './offlineBundles';
import { AssignationDetailsQueries, ResourceQueries } from './queries';
import { AssignationDetailsSelectors } from './selectors';
import { TimespanUtils } from './timespan';
import type { AssignationDetails, PlanningResource } from './types';

/**
 * Of two items with the same id, the later one wins.
 */
const byId = <Item extends { id: string }>(items: readonly Item[]): Record<string, Item> =>
  Object.fromEntries(items.map((item) => [item.id, item]));

/** A subscription ends with the workflow that follows it. */
const nothingToClose = () => {};

export function* subscribeToResourcesSaga() {
  yield* takeCountedDeep(
    ResourceActions.subscribe,
    ResourceActions.unsubscribe,
    (_, { payload: { poolId } }) =>
      follow<PlanningResource[]>(
        (deliver) => ResourceQueries.subscribeToPlanningResources(poolId, deliver),
        function* (resources) {
          yield* put(OfflineResourceStateActions.receive(byId(resources)));
        },
      ),
    nothingToClose,
    ({ payload }) => payload.poolId,
  );
}

/** Assignations outside of the window stay: other windows have brought them. */
export function* subscribeToAssignationDetailsSaga() {
  yield* takeCountedDeep(
    AssignationDetailsActions.subscribe,
    AssignationDetailsActions.unsubscribe,
    (_, { payload: { poolId, timespan } }) =>
      follow<AssignationDetails[]>(
        (deliver) => AssignationDetailsQueries.subscribeToAssignationDetails(poolId, timespan, deliver),
        function* (received) {
          // Read at the time of delivery, so that what other windows have brought since the
          // subscription began is kept as well.
          const held = Object.values(yield* select(AssignationDetailsSelectors.selectRaw));
          // What is held within the window but missing from `received` is left out of the new set,
          // as after a deletion.
          const others = held.filter((assignation) => !TimespanUtils.intersects(timespan, assignation.timespan));
          // The received ones come last and win: an assignation that moved into this window from
          // next week is in both lists, and the new copy is kept.
          yield* put(OfflineAssignationDetailsStateActions.receive(byId([...others, ...received])));
        },
      ),
    nothingToClose,
    ({ payload: { poolId, timespan } }) => `${poolId}-${TimespanUtils.buildKey(timespan)}`,
  );
}

export function* subscribeToUserAssignationDetailsSaga() {
  // Shared by the runs of the worker below, so it outlives a single subscription. It starts
  // undefined, so the first subscription forgets what was held too.
  let followedPoolId: string | undefined;
  yield* takeCountedDeep(
    AssignationDetailsActions.subscribeToUser,
    AssignationDetailsActions.unsubscribeFromUser,
    function* (_, { payload: { poolId, userId, start } }) {
      // On a slow network nothing would take the place of another pool's work for long.
      if (poolId !== followedPoolId) yield* put(AssignationDetailsStateActions.forget());
      // A later subscription in the same pool, for another user say, then finds it equal and
      // leaves the details in place.
      followedPoolId = poolId;
      // The list is wrapped because it may be undefined, which the handler has to get as an answer
      // of its own.
      yield* follow<{ received?: AssignationDetails[] }>(
        (deliver) =>
          AssignationDetailsQueries.subscribeToUserAssignationDetails(poolId, userId, start, (received) =>
            deliver({ received }),
          ),
        function* ({ received }) {
          // An empty list is still an answer and is received as one. Without a list the details
          // are forgotten, which also puts `fetched` back to false.
          yield* put(
            received
              ? OfflineAssignationDetailsStateActions.receive(byId(received))
              : AssignationDetailsStateActions.forget(),
          );
        },
      );
    },
    nothingToClose,
    ({ payload: { poolId, userId } }) => `${poolId}-${userId}`,
  );
}

export function* resourceSagas() {
  yield* spawn(subscribeToResourcesSaga);
}

/**
 * Spawned sagas are detached: a failure in one ends neither the other nor the caller.
 */
export function* assignationDetailsSagas() {
  yield* spawn(subscribeToAssignationDetailsSaga);
  yield* spawn(subscribeToUserAssignationDetailsSaga);
}
