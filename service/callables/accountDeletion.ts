import type { Database } from '../database';
import { finishInTurns } from '../documents/finishInTurns';
import { idOf } from '../documents/typedDocuments';
import { leaveRoom, passOnOwnership } from './members/memberships';
import { endResponsibility } from './rooms/changes';
import type { CallContext } from './types';

type Context = Pick<CallContext, 'documents' | 'now'>;

/** Some are in thousands of rooms, and everybody else would wait until they have left the last one. */
const MOST_AT_ONCE = 20;

/** Stops after each document. The rooms go first: what becomes of one depends on who leaves it. */
function* leaveOneByOne(context: Context, userId: string) {
  const { collection } = context.documents;
  const views = collection('userRooms');
  const orderBy = ['poolId', 'lastEventAt', 'roomId'].map((field) => ({ field: [field], descending: false }));
  const findSome = () => views.find({ equal: { userId }, orderBy, limit: MOST_AT_ONCE });
  for (let some = findSome(); some.length > 0; some = findSome()) {
    for (const view of some) {
      endResponsibility({ ...context, user: { userId } }, view.fields.roomId, [userId]);
      leaveRoom(context, view.fields.roomId, userId);
      views.delete(idOf(view));
      yield;
    }
  }
  for (const { fields } of collection('poolMemberPreview-1n').find({ equal: { userId } })) {
    const { id, poolId } = fields;
    const assignations = collection('planning-assignation-details-1n');
    for (const work of assignations.find({ equal: { poolId, userId } })) yield assignations.delete(idOf(work));
    if (fields.roles?.includes('own')) passOnOwnership(context, poolId, userId);
    // Their line in the planning bears their name.
    for (const name of ['poolMemberPreview-1n', 'userPoolsProjection', 'planning-read-resource-1n'] as const) {
      collection(name).delete(id);
    }
    yield;
  }
  for (const name of ['users', 'onboarding', 'userUnreadPools'] as const) collection(name).delete(userId);
}

/** Answers whether there may be more to leave. */
function leaveSome(context: Context, userId: string): boolean {
  let count = 0;
  for (const _ of leaveOneByOne(context, userId)) {
    count += 1;
    if (count === MOST_AT_ONCE) return true;
  }
  return false;
}

/**
 * Takes the person out of every pool and room. What they wrote there stays, without their name. They can't sign in any
 * more from now on, however long the rest takes.
 */
export function deleteAccount(context: Pick<CallContext, 'documents' | 'identity' | 'now'>, userId: string): void {
  context.identity.deleteAccount(userId);
  if (leaveSome(context, userId)) context.documents.collection('deletedUsers').set(userId, { userId });
}

/** Does the rest, also for those of an earlier process. Gives the function that ends it. */
export const takeOutDeletedUsers = (
  { documents }: Pick<CallContext, 'documents'>,
  transaction: Database['transaction'],
): (() => void) =>
  finishInTurns(documents, transaction, 'deletedUsers', (userId) => leaveSome({ documents, now: new Date() }, userId));
