/*
 * Tells the members of a room in two runs over one in-memory database, ending the first midway.
 * The news document outlives the first run and goes only when the second has told everybody.
 */
import { eventually } from '../../testing/eventually';
import { openDatabase } from '../database';
import { createDocumentStore } from '../documents/store';
import { typedDocuments } from '../documents/typedDocuments';
import { createMakers } from '../makers';
import { tellMembersInTurns } from './memberTurns';

test('whom one process has not told, the next one does', async () => {
  const database = openDatabase(':memory:');
  const documents = typedDocuments(createDocumentStore(database));
  const { makePool, makeRoom, makeUser } = createMakers(documents);
  makePool({ id: 'acme' });
  for (const id of ['ann', 'ben', 'cat']) makeUser({ id, pools: { acme: 'standard' } });
  makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann', 'ben', 'cat'] });
  const told = new Set<string>();
  const start = () =>
    tellMembersInTurns(documents, database.transaction, 'outdatedRooms', (_news, userIds) => {
      // A turn lasts 15 ms and each member takes 20 here, so a turn tells just one of the three.
      for (const userId of userIds) {
        told.add(userId);
        // Longer than a turn.
        for (const end = performance.now() + 20; performance.now() < end; );
      }
    });

  const end = start();
  documents.collection('outdatedRooms').set('site', { roomId: 'site' });
  await eventually(() => expect(told.size).toBe(1));
  end();
  // Who was already told is known only to the run that ended, so the next one begins again with
  // all three.
  told.clear();
  start();
  await eventually(() => expect(documents.collection('outdatedRooms').find()).toEqual([]));
  expect([...told].sort()).toEqual(['ann', 'ben', 'cat']);
});
