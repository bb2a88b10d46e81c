/*
 * Checks the sample workspace and the unread counts against real stores on a database in memory.
 * The first test fills a workspace, notes the path of each document committed on the way, and then
 * follows the ids and download URLs in those documents to see that they lead somewhere. The second
 * sends and reads one message and watches the counts of both members. Stored files go to a
 * temporary folder that is removed at the end.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { RawCollections } from 'shared/core/backend/raw';
import { openDatabase } from '../database';
import { createDocumentStore } from '../documents/store';
import { nullId, typedDocuments } from '../documents/typedDocuments';
import { createFileStore } from '../files';
import { createIdentity } from '../identity';
import { createMakers } from '../makers';
import { createOutsideWorld } from '../outside';
import { fillSampleWorkspace } from '.';

const folder = mkdtempSync(join(tmpdir(), 'sample-'));
afterAll(() => rmSync(folder, { recursive: true }));

const publicUrl = 'http://127.0.0.1';

/** Where the ids under these names lead. */
const collectionOf: Readonly<Record<string, keyof RawCollections>> = {
  answerTo: 'messages-projection-2n',
  by: 'users',
  creatorUserId: 'users',
  folderId: 'modularFolders-projection-2n',
  from: 'rooms',
  messageId: 'messages-projection-2n',
  modularFolderId: 'modularFolders-projection-2n',
  parentDirectoryId: 'flattenedDirectoryTree-1n',
  poolId: 'pools',
  resourceId: 'planning-read-resource-1n',
  roomId: 'rooms',
  schemaId: 'schemas-projection-48',
  senderId: 'users',
  senderUserId: 'users',
  userId: 'users',
};

/** Every text in a document, with the name under which it stands. */
function textsIn(value: unknown, name = ''): [name: string, text: string][] {
  if (typeof value === 'string') return [[name, value]];
  if (typeof value !== 'object' || value === null) return [];
  // Items of an array keep the array's own name instead of their index, so ids in a list are
  // checked under the name of that list. A date has no entries and yields nothing.
  return Object.entries(value).flatMap(([key, item]) => textsIn(item, Array.isArray(value) ? name : key));
}

test('the sample workspace holds together, and is filled once', async () => {
  const database = openDatabase(':memory:');
  const documents = createDocumentStore(database);
  const outside = createOutsideWorld({ database, verify: () => undefined });
  const identity = createIdentity({ database, outside, publicUrl });
  const files = createFileStore({ folder, database, publicUrl });
  const written: string[] = [];
  // Has to listen before the workspace is filled, or the paths written by it would be missed.
  const stop = documents.onCommit((changes) => written.push(...changes.map(({ path }) => path)));
  // Stands in for the drawing of maps, so that the test needs no map data. The file store takes
  // any bytes.
  const maps = { drawPicture: async () => Buffer.from('map') };
  const setting = { documents, identity, files, outside, maps, transaction: database.transaction };

  const accounts = await fillSampleWorkspace({ ...setting, password: 'correct horse' });
  // The accounts handed back must be known to identity under the same email.
  expect(accounts?.people.map(({ email }) => identity.findByEmail(email)?.userId)).toContain('claire');

  const broken = new Set<string>();
  // A document may be written several times; the set looks at it once, in its final state.
  for (const path of new Set(written)) {
    for (const [name, text] of textsIn(documents.get(path)?.fields)) {
      const collection = collectionOf[name];
      // Names without an entry in collectionOf are passed over, and so is the null id, which
      // stands for no document at all.
      if (collection && text !== nullId && !documents.get(`${collection}/${text}`))
        broken.add(`${path} ${name} ${text}`);
      if (name !== 'downloadUrl') continue;
      // Names such as "Plan du rez-de-chaussée.pdf" are percent-encoded in a URL and must be
      // decoded to match the path in the store.
      const storagePath = decodeURIComponent(new URL(text).pathname).replace('/storage/', '');
      if (!files.exists(storagePath)) broken.add(`${path} ${text}`);
    }
  }
  // Comparing the whole list with an empty one makes a failure show which documents and ids are
  // broken.
  expect([...broken]).toEqual([]);

  stop();
  // The pool from the first call is still there, so the second one stops before drawing or writing
  // anything.
  expect(await fillSampleWorkspace(setting)).toBeUndefined();
});

test('a message is unread for everyone but its sender until they read it', () => {
  const documents = typedDocuments(createDocumentStore(openDatabase(':memory:')));
  const make = createMakers(documents);
  const { id: poolId } = make.makePool();
  const [author, reader] = [
    make.makeUser({ pools: { [poolId]: 'owner' } }),
    make.makeUser({ pools: { [poolId]: 'standard' } }),
  ];
  const { id: roomId } = make.makeRoom({ poolId, memberIds: [author.id, reader.id] });
  // Reads the stored counts anew at each call, the author's first and the reader's second.
  const unreadRooms = () =>
    [author, reader].map(({ id }) => documents.collection('userUnreadPools').get(id)?.fields.unreadPools[poolId]);

  // Zero, not undefined: a count must already be stored for both before any message is sent.
  expect(unreadRooms()).toEqual([0, 0]);
  make.makeMessage({ roomId, senderId: author.id });
  expect(unreadRooms()).toEqual([0, 1]);
  make.readRoom({ roomId, userIds: [reader.id] });
  expect(unreadRooms()).toEqual([0, 0]);
});
