/*
 * Listens to the planning's documents and hands them on in the app's own types. The subscriptions
 * turn each snapshot into a full list for their callback, so a receiver replaces what it had
 * rather than adding to it. Waiting for a room is different: it listens to one document and ends
 * with the first version that exists.
 */
import type { Filter } from 'platform/documents/contract';
import { onSnapshotDoc, onSnapshotQuery, where } from '../../backend/documents';
import type { CollectionName } from '../../backend/documents/database';
import { readSnapshots } from '../../backend/normalisers/reading';
import type { RawCollections } from '../../backend/raw';
import { AssignationDetailsSerializer, deserializeResource } from './serializers';
import type { AssignationDetails, PlanningResource, PlanningRoom, Timespan } from './types';

const { deserializeAssignationDetails, firestoreRoomToPlanningRoom } = AssignationDetailsSerializer;

const assignations = 'planning-assignation-details-1n';
const from = (field: string, value: Date): Filter => ({ field, operator: '>=', value });
const upTo = (field: string, value: Date): Filter => ({ field, operator: '<=', value });

/** Waits for as long as there is no such document. */
export const waitForDocumentToBeCreated = <Name extends CollectionName>(collection: Name, id: string) =>
  new Promise<{ id: string; data: RawCollections[Name] }>((resolve, reject) => {
    // The callbacks use stop, so they must not run before onSnapshotDoc has returned.
    const stop = onSnapshotDoc(
      'waitForDocumentToBeCreated',
      { collection, id },
      (document) => {
        const data = document.data();
        // The document does not exist yet; the listener stays and hears of its creation.
        if (!data) return;
        stop();
        resolve({ id: document.id, data });
      },
      (error) => {
        // A failure ends the wait too, so the caller gets an error instead of a promise that stays
        // open.
        stop();
        reject(error);
      },
    );
  });

export const ResourceQueries = {
  subscribeToPlanningResources: (poolId: string, callback: (resources: PlanningResource[]) => void) =>
    onSnapshotQuery('subscribeToPlanningResources', where('planning-read-resource-1n', { poolId }), ({ docs }) =>
      callback(readSnapshots(docs, (_, data) => deserializeResource(data))),
    ),
};

/**
 * The window is matched in three ways, bounds included. For the 22nd to the 28th, work from the
 * 25th to the 30th starts inside, from the 20th to the 23rd ends inside, and from the 20th to the
 * 30th spans it all. Work that ended on the 21st matches none.
 */
export const AssignationDetailsQueries = {
  /** Those that overlap the window. */
  subscribeToAssignationDetails: (
    poolId: string,
    { start, end }: Timespan,
    callback: (assignations: AssignationDetails[]) => void,
  ) =>
    onSnapshotQuery(
      'subscribeToPlanningAssignationDetails',
      where(
        assignations,
        { poolId },
        {
          any: [
            { all: [from('timespan.start', start), upTo('timespan.start', end)] },
            { all: [from('timespan.end', start), upTo('timespan.end', end)] },
            { all: [upTo('timespan.start', start), from('timespan.end', end)] },
          ],
        },
      ),
      ({ docs }) => callback(readSnapshots(docs, (_, data) => deserializeAssignationDetails(data))),
      console.error,
    ),

  /** Gives nothing while the device has none and nobody can say whether there are any. */
  subscribeToUserAssignationDetails(
    poolId: string,
    userId: string,
    start: Date,
    callback: (assignations: AssignationDetails[] | undefined) => void,
  ) {
    // Belongs to this subscription alone, so a new one starts without knowledge.
    let isKnown = false;
    return onSnapshotQuery(
      'subscribeToPlanningUserAssignationDetails',
      where(assignations, { poolId, userId }, { any: [from('timespan.start', start), from('timespan.end', start)] }),
      ({ docs, metadata }) => {
        // Once true it stays true. An empty cache at first gives undefined, an empty answer from
        // the server gives an empty list, and an empty cache after that still gives an empty list.
        // Documents from the cache are enough to know something.
        isKnown ||= docs.length > 0 || !metadata.fromCache;
        callback(isKnown ? readSnapshots(docs, (_, data) => deserializeAssignationDetails(data)) : undefined);
      },
      console.error,
      true,
    );
  },

  // Stays pending for as long as the room does not exist, and rejects if listening fails.
  async waitForPlanningRoom(roomId: string): Promise<PlanningRoom> {
    const { data } = await waitForDocumentToBeCreated('rooms', roomId);
    return firestoreRoomToPlanningRoom(roomId, data);
  },
};
