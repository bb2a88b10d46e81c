import { setImmediate } from 'node:timers/promises';
import type { Database } from '../database';
import { type FieldsOf, idOf, type TypedDocuments } from '../documents/typedDocuments';

/** Whoever writes waits for these. With more, a phone that sends what it wrote in a day would soon have to pause. */
const MOST_AT_ONCE = 20;
const TURN_MS = 15;

type NewsCollection = 'outdatedRooms' | 'unannouncedMessages';

/** Whether a room has so many members that they are told in turns: everybody else would wait for all of them. */
export const isLargeRoom = ({ members }: FieldsOf<'rooms'>): boolean => Object.keys(members).length > MOST_AT_ONCE;

/** Those who can be told in one turn. */
function* takeInTime(userIds: Set<string>) {
  const end = performance.now() + TURN_MS;
  for (const userId of userIds) {
    userIds.delete(userId);
    yield userId;
    if (performance.now() > end) return;
  }
}

/**
 * Tells the members of large rooms of everything that is put into the collection, and of what an earlier process has left
 * there. What all have been told goes. Gives the function that ends it.
 */
export function tellMembersInTurns<Name extends NewsCollection>(
  documents: TypedDocuments,
  transaction: Database['transaction'],
  name: Name,
  tell: (news: FieldsOf<Name>, userIds: Iterable<string>) => void,
): () => void {
  const rooms = documents.collection('rooms');
  /** By the id of the news. */
  const untold = new Map<string, Set<string>>();
  let isOver = false;

  function takeTurn(id: string, userIds: Set<string>): void {
    const news = documents.collection(name).get(id)?.fields;
    if (news && rooms.get(news.roomId)) tell(news, takeInTime(userIds));
    else userIds.clear();
    if (userIds.size === 0) documents.collection(name).delete(id);
  }

  async function tellAll(id: string, userIds: Set<string>): Promise<void> {
    try {
      do {
        await setImmediate();
        if (isOver) return;
        transaction(() => takeTurn(id, userIds));
      } while (userIds.size > 0);
    } catch (error) {
      console.error(`Not all members were told of ${id} in ${name}`, error);
    }
    untold.delete(id);
  }

  function add(id: string, { roomId }: { readonly roomId: string }): void {
    const known = untold.get(id);
    const userIds = known ?? new Set<string>();
    // Whoever still waits since an earlier change keeps their place: the last ones would otherwise never see any.
    for (const userId of Object.keys(rooms.get(roomId)?.fields.members ?? {})) userIds.add(userId);
    if (known) return;
    untold.set(id, userIds);
    void tellAll(id, userIds);
  }

  for (const document of documents.collection(name).find()) add(idOf(document), document.fields);
  const stopListening = documents.onCommit((changes) => {
    for (const { path, after } of changes) {
      if (after && path.startsWith(`${name}/`)) add(idOf(after), after.fields as { roomId: string });
    }
  });
  return () => {
    isOver = true;
    stopListening();
  };
}
