import { setImmediate, setTimeout } from 'node:timers/promises';
import type { Database } from '../database';
import { idOf, type TypedDocuments } from './typedDocuments';

/** A full disk, say, has room again some time. */
const PAUSE_AFTER_FAILURE_MS = 60_000;

/**
 * Does the rest of what a call has only begun, for everything that is put into the collection and for what an earlier
 * process has left there. `doSome` does as much as others can wait for, and answers whether there may be more. Gives the
 * function that ends it.
 */
export function finishInTurns(
  documents: TypedDocuments,
  transaction: Database['transaction'],
  name: 'deletedRooms' | 'deletedUsers',
  doSome: (id: string) => boolean,
): () => void {
  let isOver = false;

  async function finish(id: string): Promise<void> {
    try {
      for (let isLeft = true; isLeft; ) {
        await setImmediate();
        if (isOver) return;
        isLeft = transaction(() => doSome(id));
      }
      documents.collection(name).delete(id);
    } catch (error) {
      console.error(`Something is left to do for ${id} in ${name}`, error);
      await setTimeout(PAUSE_AFTER_FAILURE_MS, undefined, { ref: false });
      return finish(id);
    }
  }

  for (const document of documents.collection(name).find()) void finish(idOf(document));
  const stopListening = documents.onCommit((changes) => {
    for (const { path, after } of changes) if (after && path.startsWith(`${name}/`)) void finish(idOf(after));
  });
  return () => {
    isOver = true;
    stopListening();
  };
}
