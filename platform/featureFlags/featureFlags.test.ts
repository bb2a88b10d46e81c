/*
 * Runs the flag client against a small HTTP server that can drop requests, answer a POST with the
 * current flags, or hold a stream of changes open. One client goes through a start without flags,
 * a late first answer, an announced change and a lost connection, each step building on the state
 * before it.
 */
import { once } from 'node:events';
import { createServer, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import type { FlagMap } from './contract';

let server: Server;
let flags: FlagMap = { BANNER: false };
let isDown = true;
const changes: ServerResponse[] = [];

beforeAll(async () => {
  server = createServer((request, response) => {
    if (isDown) return request.destroy();
    if (request.method === 'POST') return response.end(JSON.stringify({ flags }));
    response.write('\n');
    changes.push(response);
  }).listen(0, '127.0.0.1');
  await once(server, 'listening');
  // Port 0 lets the system choose, so the address is known only now, before the test requires the
  // client.
  process.env.EXPO_PUBLIC_BACK_END = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterAll(() => {
  server.closeAllConnections();
  server.close();
});

test('flags that cannot be had at the start come later, and so does every change', async () => {
  const { flagClient } = require('.') as typeof import('.');
  const settings = { mobileKey: '', debugMode: false, enableAutoEnvAttributes: true };
  const context = { kind: 'multi', platform: { key: 'android' } } as const;
  // The same key replaces the listener before. Call this ahead of the change, or the change may be
  // missed.
  const nextChange = () => new Promise<void>((resolve) => flagClient.registerAllFlagsListener('test', resolve));

  await flagClient.configure(settings, context, 0.1);
  await expect(flagClient.configure(settings, context, 0.1)).rejects.toThrow('LaunchDarkly SDK already initialized');
  expect(await Promise.race([flagClient.allFlags(), wait(50, 'still waiting')])).toBe('still waiting');

  const first = nextChange();
  isDown = false;
  await first;
  expect(await flagClient.allFlags()).toEqual({ BANNER: false });

  const second = nextChange();
  flags = { BANNER: true };
  changes.at(-1)?.write('{"name":"BAN');
  await wait(20);
  changes.at(-1)?.write('NER"}\n');
  await second;
  expect(await flagClient.allFlags()).toEqual({ BANNER: true });

  const third = nextChange();
  flags = { BANNER: false };
  // No message tells of this change: the client finds it by asking again once it has reconnected.
  changes.at(-1)?.destroy();
  await third;
  expect(await flagClient.allFlags()).toEqual({ BANNER: false });
});
