/*
 * Starts the service on a throwaway folder and plays through changes to a pool's schemas as two
 * users of different role. The makers lay the data straight into the documents, the changes go in
 * as signed-in calls, and the results are read from the documents again. Each step builds on what
 * the one before it stored, so their order matters.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { signIn } from '../../testing/caller';
import { typedDocuments } from '../documents/typedDocuments';
import { createMakers } from '../makers';
import { startService } from '../service';

test('those who run a pool say what its schemas are like, and what each room offers', async () => {
  const dataFolder = mkdtempSync(join(tmpdir(), 'schemas-'));
  // Port 0 lets the system pick a free port, which is why the calls go by `service.url`.
  const service = await startService({ host: '127.0.0.1', port: 0, dataFolder });
  const make = createMakers(typedDocuments(service.documents));
  make.makePool({ id: 'pool' });
  for (const [id, role] of [
    ['owner', 'owner'],
    ['mason', 'standard'],
  ] as const) {
    make.makeUser({ id, pools: { pool: role } });
    service.identity.createAccount({ userId: id });
  }
  for (const id of ['a', 'b']) make.makeSchema({ id, poolId: 'pool' });
  make.makeRoom({ id: 'site', poolId: 'pool', memberIds: ['owner', 'mason'] });
  const callAs = async (who: string, name: string, payload: unknown) =>
    (await signIn(service.url, service.identity.createCustomToken(who))).call(`v69-${name}`, payload);
  const read = (path: string) => service.documents.get(path)?.fields;

  const order = [
    { schemaId: 'b', index: 0 },
    { schemaId: 'a', index: 1 },
    { schemaId: 'pool-rooms', index: 2 },
  ];
  expect(await callAs('mason', 'reorderSchema', order)).toMatchObject({ status: 403 });
  expect(await callAs('owner', 'reorderSchema', order)).toEqual({ status: 200 });
  // `pool-rooms` was sent with index 2 and still has none, since an index is stored for folder
  // schemas alone.
  expect(['a', 'b', 'pool-rooms'].map((id) => read(`schemas-projection-48/${id}`)?.index)).toEqual([1, 0, undefined]);

  const hidden = await callAs('owner', 'setSchemaDefaultVisibility', { schemaId: 'a', defaultVisibility: 'hidden' });
  const { updatedAt } = hidden.result as { updatedAt: string };
  // The answer carries the time as text while the document holds a `Date`, so it is converted
  // before comparing.
  expect(read('schemas-projection-48/a')).toMatchObject({
    defaultVisibility: 'hidden',
    updatedAt: new Date(updatedAt),
  });

  const offerOf = () => read('roomSchemaVisibilities-projection-41/site')?.whitelist;
  await callAs('owner', 'hideSchemaForRoom', { roomId: 'site', schemaId: 'a' });
  expect(offerOf()).toEqual(['b']);
  await callAs('owner', 'showSchemaForRoom', { roomId: 'site', schemaId: 'a' });
  // Showing appends the id, so `a` comes back behind `b`.
  expect(offerOf()).toEqual(['b', 'a']);
  // The reordering accepted `pool-rooms`, so it exists, but it is no folder schema and can't be
  // offered.
  expect(await callAs('owner', 'showSchemaForRoom', { roomId: 'site', schemaId: 'pool-rooms' })).toMatchObject({
    status: 404,
  });
  await service.close();
  rmSync(dataFolder, { recursive: true });
});
