import type { RawAttachment, Stored } from 'shared/core/backend/raw';
import type { Database } from '../../database';
import { finishInTurns } from '../../documents/finishInTurns';
import { type FieldsOf, idOf, roomMemberId } from '../../documents/typedDocuments';
import type { StoredDocument } from '../../documents/types';
import { keepWorkOfRoom } from '../../projections/planning';
import { hideRoomFromMember } from '../../projections/roomCards';
import { deleteUnusedFile } from '../attachments';
import type { CallContext } from '../types';

type Stores = Pick<CallContext, 'documents' | 'files'>;

/** A room may hold tens of thousands of documents, and everybody else would wait until the last of them is gone. */
const MOST_AT_ONCE = 200;

/**
 * The cards go first: they are what people see of a room. Each in the order of its index: in any other, all that are left
 * would be read for every few that go.
 */
const contents = [
  ['roomCard-1n'],
  ['visitors'],
  ['messages-projection-2n', 'createdAt'],
  ['miniMediasProjection-1n', 'type', 'createdAt'],
  ['flattenedDirectoryTree-1n', 'parentDirectoryId'],
  ['modularFolders-projection-2n'],
] as const;

/** Of a message, a record, or its history, which also tells of those that were taken out. */
function* findFiles(value: unknown): Generator<Stored<RawAttachment>> {
  if (typeof value !== 'object' || value === null) return;
  if ('senderUserId' in value) yield value as Stored<RawAttachment>;
  else for (const inner of Object.values(value)) yield* findFiles(inner);
}

/** To be called once the document is gone. Answers how many there were. */
function deleteFilesOf(stores: Stores, { fields }: Pick<StoredDocument, 'fields'>): number {
  const files = [...findFiles(fields)];
  for (const file of files) deleteUnusedFile(stores, file);
  return files.length;
}

/** Stops after each document, and says how many things went with it. */
function* deleteOneByOne(stores: Stores, roomId: string): Generator<number> {
  const { collection } = stores.documents;
  const history = collection('modularFolderHistory-1n');
  for (const [name, ...fields] of contents) {
    const orderBy = fields.map((field) => ({ field: [field], descending: false }));
    const findSome = () => collection(name).find({ equal: { roomId }, orderBy, limit: MOST_AT_ONCE });
    for (let some = findSome(); some.length > 0; some = findSome()) {
      for (const document of some) {
        const id = idOf(document);
        if (name === 'modularFolders-projection-2n') {
          for (const entry of history.find({ equal: { modularFolderId: id } })) {
            history.delete(idOf(entry));
            yield 1 + deleteFilesOf(stores, entry);
          }
        }
        collection(name).delete(id);
        yield 1 + deleteFilesOf(stores, document);
      }
    }
  }
}

/** Deletes some of what lies in the room, and answers whether there may be more. */
function deleteSome(stores: Stores, roomId: string): boolean {
  let count = 0;
  for (const gone of deleteOneByOne(stores, roomId)) {
    count += gone;
    if (count >= MOST_AT_ONCE) return true;
  }
  return false;
}

/** Everything that was in the room goes with it: nobody can read it any more, and what is much goes bit by bit. */
export function deleteRoom(
  { now, ...stores }: Stores & Pick<CallContext, 'now'>,
  id: string,
  room: FieldsOf<'rooms'>,
): void {
  const { documents } = stores;
  const { collection } = documents;
  for (const userId of Object.keys(room.members)) {
    hideRoomFromMember(documents, id, userId, now);
    collection('userRooms').delete(roomMemberId(id, userId));
  }
  collection('roomSchemaVisibilities-projection-41').delete(id);
  collection('rooms').delete(id);
  keepWorkOfRoom(documents, id, room, now);
  if (deleteSome(stores, id)) collection('deletedRooms').set(id, { roomId: id });
}

/** Empties the rooms that are deleted from now on, and those that an earlier process has left. Gives the function that ends it. */
export const emptyDeletedRooms = (stores: Stores, transaction: Database['transaction']): (() => void) =>
  finishInTurns(stores.documents, transaction, 'deletedRooms', (roomId) => deleteSome(stores, roomId));
