/*
 * Starts the service for tests on an in-memory database and wires its parts together once the
 * server knows its public address. A test moves time by setting `clock.now`, which identity reads
 * afresh at each call.
 */
import { createConsole } from '../../console';
import { openDatabase } from '../../database';
import { createDocumentStore } from '../../documents/store';
import { startHttpServer } from '../../http/server';
import { createOutsideWorld } from '../../outside';
import { createIdentity } from '..';

export type TestService = Awaited<ReturnType<typeof startService>>;

/** Identity, the outside world and the console on a port of their own, with a clock that tests can move. */
export async function startService() {
  const clock = { now: new Date('2030-01-01T08:00:00Z') };
  const database = openDatabase(':memory:');
  // Port 0 lets the system pick a free one, so several services can run side by side.
  const server = await startHttpServer({ host: '127.0.0.1', port: 0 }, (publicUrl) => {
    // `identity` is declared on the next statement, so `verify` may be called only after this
    // callback has got past it.
    const outside = createOutsideWorld({ database, verify: (authorization) => identity.verify(authorization) });
    const identity = createIdentity({ database, outside, publicUrl, now: () => clock.now });
    const documents = createDocumentStore(database);
    const areas = [
      ...identity.areas,
      identity.providerPage,
      ...outside.areas,
      createConsole({ documents, outside, identity }),
    ];
    return { documents, outside, identity, areas };
  });

  return {
    ...server,
    clock,
    database,
    /** The code of the latest text message. */
    lastCode: () =>
      server.outside.list('sms', 1).map((sent) => (sent.kind === 'sms' ? sent.text.slice(0, 6) : ''))[0] ?? '',
    async close() {
      await server.close();
      database.close();
    },
  };
}
