import { setImmediate } from 'node:timers/promises';
import { isDeepStrictEqual } from 'node:util';
import type { Database } from '../database';
import { idOf, type TypedDocuments } from '../documents/typedDocuments';
import { showRoomInPlanning } from './planning';

/** A room may hold thousands of records, and everybody else would wait until the last of them is written. */
const MOST_AT_ONCE = 50;
/** Within a call, which may be about hundreds of rooms. */
const MOST_IN_CALL = 10;

/** Lists of a whole pool's records go by who is in their rooms. Stops after each record. */
function* showRoomInRecords({ collection }: TypedDocuments, roomId: string) {
  const records = collection('modularFolders-projection-2n');
  let startAt: { values: readonly [string]; before: false } | undefined;
  for (;;) {
    const some = records.find({
      equal: { roomId },
      orderBy: [{ field: 'id', descending: false }],
      startAt,
      limit: MOST_AT_ONCE,
    });
    for (const record of some) {
      const room = collection('rooms').get(roomId)?.fields;
      if (!room) return;
      const shown = { userIds: Object.keys(room.members), visibility: room.visibility };
      // It may have been deleted since it was found.
      const { userIds, visibility } = records.get(idOf(record))?.fields ?? shown;
      if (!isDeepStrictEqual({ userIds, visibility }, shown)) records.update(idOf(record), shown);
      yield;
    }
    const last = some.at(-1);
    if (!last || some.length < MOST_AT_ONCE) return;
    startAt = { values: [idOf(last)], before: false };
  }
}

function* showRoomInContents(documents: TypedDocuments, roomId: string) {
  yield* showRoomInRecords(documents, roomId);
  yield* showRoomInPlanning(documents, roomId);
}

/** Answers whether there may be more to do. */
function takeSome(steps: Iterator<void>, most: number): boolean {
  for (let count = 0; count < most; count++) if (steps.next().done) return false;
  return true;
}

/** Writes what records and the planning say of their room. What is much follows bit by bit. */
export function showRoomToContents(documents: TypedDocuments, roomId: string, change: 'readers' | 'look'): void {
  const show = change === 'readers' ? showRoomInContents : showRoomInPlanning;
  if (takeSome(show(documents, roomId), MOST_IN_CALL)) documents.collection('outdatedContents').set(roomId, { roomId });
}

/** Does the rest for the rooms that are changed from now on, and for those of an earlier process. Gives the function that ends it. */
export function showRoomsToContentsInTurns(
  documents: TypedDocuments,
  transaction: Database['transaction'],
): () => void {
  const outdated = documents.collection('outdatedContents');
  /** What is under way for each room. A later change makes it begin anew. */
  const underWay = new Map<string, Iterator<void>>();
  let isOver = false;

  function takeTurn(roomId: string): void {
    const steps = underWay.get(roomId);
    if (steps && takeSome(steps, MOST_AT_ONCE)) return;
    underWay.delete(roomId);
    outdated.delete(roomId);
  }

  /** One room after the other: turns of hundreds would come without a pause. */
  async function showAll(): Promise<void> {
    for (let [roomId] = underWay.keys(); roomId !== undefined; [roomId] = underWay.keys()) {
      await setImmediate();
      if (isOver) return;
      try {
        transaction(() => takeTurn(roomId as string));
      } catch (error) {
        console.error(`Not all that lies in the room ${roomId} shows it as it is`, error);
        underWay.delete(roomId);
      }
    }
  }

  function add(roomId: string): void {
    const isIdle = underWay.size === 0;
    underWay.set(roomId, showRoomInContents(documents, roomId));
    if (isIdle) void showAll();
  }

  for (const document of outdated.find()) add(idOf(document));
  const stopListening = documents.onCommit((changes) => {
    for (const { path, after } of changes) if (after && path.startsWith('outdatedContents/')) add(idOf(after));
  });
  return () => {
    isOver = true;
    stopListening();
  };
}
