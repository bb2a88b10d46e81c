/*
 * Puts a callable area behind an HTTP server on a free local port and checks over the wire what
 * clients get for good, bad, repeated and oversized calls. One callable writes a line and then
 * fails on demand, another echoes what reached it, and a third is open to anyone. The database is
 * a file in a temporary folder, so its lines and served requests outlast a restart. The tests
 * share one server and one database, and some of them restart both.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { Agent, request as httpRequest } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { z } from 'zod';
import { type Database, openDatabase } from '../../database';
import type { SearchableStore } from '../../documents/store';
import type { FileStore } from '../../files/types';
import { Refusal, unauthenticated } from '../../http/refusal';
import { type HttpServer, startHttpServer } from '../../http/server';
import type { Identity } from '../../identity/types';
import type { Maps } from '../../maps';
import type { OutsideWorld } from '../../outside/types';
import { requestId } from '../payloads';
import type { Callable, CallableTable } from '../types';
import { createCallableArea } from '.';

const folder = mkdtempSync(join(tmpdir(), 'callables-'));
let database: Database;
let server: HttpServer;

/** Writes a line, then does what the payload says: what goes wrong must take the line with it. */
const line = z.object({
  requestId,
  text: z.string(),
  outcome: z.enum(['refuse', 'break', 'answerBadly']).optional(),
});
const write: Callable = {
  payload: line,
  isOncePerRequestId: true,
  run({ now, user }, payload) {
    const { text, outcome } = payload as z.infer<typeof line>;
    // Written before anything fails, so that an empty table afterwards proves a rollback.
    database.prepare('INSERT INTO lines VALUES (?)').run(text);
    if (outcome === 'refuse') throw new Refusal(400, 'TooMany', 'Too many lines', { limit: 3 });
    if (outcome === 'break') throw new Error(`The password of ${user.userId} is "secret"`);
    // JSON has no form for a bigint, so JSON.stringify throws only after run has returned. The
    // line must go then too.
    return outcome === 'answerBadly' ? { now: 10n } : { writtenAt: now };
  },
};

const callables: CallableTable = {
  write,
  'dummy-open': { payload: z.object({}), isOpenToAnyone: true, run: () => ({ isOpen: true }) },
  describe: {
    payload: z.object({ list: z.array(z.object({ count: z.number() })).optional() }),
    run: ({ parts, user }, payload) => ({
      userId: user.userId,
      payload,
      parts: parts.map(({ filename, contentType, content }) => ({ filename, contentType, size: content.length })),
    }),
  },
};

/**
 * Tells three cases apart: no header gives undefined, "Bearer good-ann" gives the user ann, and
 * anything else throws.
 */
const identity = {
  verify(authorization: string | undefined) {
    if (authorization === undefined) return undefined;
    const userId = /^Bearer good-(.+)$/.exec(authorization)?.[1];
    if (!userId) throw unauthenticated();
    return { userId };
  },
} as Identity;

/**
 * Having a default, the parameter doesn't count towards the function's length, so Jest, which gets
 * start through beforeAll, passes no done callback that would land in changedAt.
 */
async function start(changedAt = 0) {
  database = openDatabase(join(folder, 'test.db'));
  database.exec('CREATE TABLE IF NOT EXISTS lines (text)');
  const others = {
    documents: { changedAt } as SearchableStore,
    files: {} as FileStore,
    outside: {} as OutsideWorld,
    maps: {} as Maps,
  };
  server = await startHttpServer({ host: '127.0.0.1', port: 0 }, () => ({
    areas: [createCallableArea({ callables, database, identity, ...others })],
  }));
}

async function stop() {
  // The server goes first, so that no request meets a closed database.
  await server.close();
  database.close();
}

const lines = () =>
  database
    .prepare<{ text: string }>('SELECT text FROM lines')
    .all()
    .map(({ text }) => text);

/**
 * Whoever leaves out authorization is signed in as ann; an empty text sends no header at all.
 */
async function post(name: string, body: BodyInit, authorization: string | undefined = 'Bearer good-ann') {
  const headers = { ...(authorization && { authorization }), 'content-type': 'application/json' };
  // For a form, fetch has to write this header itself, with the boundary that it chose between the
  // parts.
  if (body instanceof FormData) Reflect.deleteProperty(headers, 'content-type');
  const answer = await fetch(`${server.url}/app/${name}`, { method: 'POST', headers, body });
  return { status: answer.status, body: (await answer.json()) as unknown };
}
const call = (name: string, payload: unknown, authorization?: string) =>
  post(name, JSON.stringify({ data: payload }), authorization);

const refusal = (status: number, code: string, more: object = {}, message: unknown = expect.any(String)) => ({
  status,
  body: { error: { message, details: { code, ...more } } },
});

beforeAll(start);
// The served requests stay, so each test that writes as ann needs request ids of its own.
beforeEach(() => database.exec('DELETE FROM lines'));
afterAll(async () => {
  await stop();
  rmSync(folder, { recursive: true });
});

test('a call answers its result, with dates as ISO texts', async () => {
  const { status, body } = await call('v69-write', { requestId: 'first', text: 'a' });
  expect({ status, body }).toEqual({
    status: 200,
    body: { result: { writtenAt: expect.stringMatching(/^\d{4}-.*Z$/) } },
  });
  expect(lines()).toEqual(['a']);
});

test('a form brings its payload and its files', async () => {
  const form = new FormData();
  form.append('data', JSON.stringify({ list: [{ count: 1 }] }));
  // Name and filename differ, which shows that the name is the one taken. The content "four" makes
  // the 4 bytes expected below.
  form.append('Plan "3" é.jpg', new Blob(['four'], { type: 'image/jpeg' }), 'Plan%20%223%22.jpg');
  expect(await post('v69-describe', form)).toEqual({
    status: 200,
    body: {
      result: {
        userId: 'ann',
        payload: { list: [{ count: 1 }] },
        parts: [{ filename: 'Plan "3" é.jpg', contentType: 'image/jpeg', size: 4 }],
      },
    },
  });
});

type BadCall = { title: string; name?: string; body?: string; authorization?: string; expected: object };
/**
 * A case gives just what sets it apart; the test fills in the echoing call, an empty payload and
 * ann's token.
 */
const badCalls: BadCall[] = [
  { title: 'an unknown call', name: 'v69-nothing', expected: refusal(404, 'NotFound') },
  { title: 'a name from the prototype', name: 'constructor', expected: refusal(404, 'NotFound') },
  { title: 'a call without its version', name: 'describe', expected: refusal(404, 'NotFound') },
  { title: 'a version where none belongs', name: 'v69-dummy-open', expected: refusal(404, 'NotFound') },
  { title: 'broken JSON', body: '{"data":', expected: refusal(400, 'MalformedBody') },
  { title: 'an empty body', body: '', expected: refusal(400, 'MalformedBody') },
  { title: 'a body without data', body: '{"list":[]}', expected: refusal(400, 'MalformedBody') },
  { title: 'a body that is no record', body: 'null', expected: refusal(400, 'MalformedBody') },
  {
    title: 'a wrong type deep inside',
    body: '{"data":{"list":[{"count":1},{"count":"2"}]}}',
    expected: refusal(400, 'InvalidPayload', { path: 'list.1.count' }),
  },
  { title: 'nobody signed in', authorization: '', expected: refusal(401, 'Unauthenticated') },
  { title: 'a forged token', authorization: 'Bearer forged', expected: refusal(401, 'Unauthenticated') },
  {
    title: 'a forged token at an open call',
    name: 'dummy-open',
    authorization: 'Bearer forged',
    expected: { status: 200 },
  },
];
// The last case gets its 200 because an open call doesn't have its token verified.
test.each(badCalls)('$title', async ({ name = 'v69-describe', body = '{"data":{}}', authorization, expected }) => {
  expect(await post(name, body, authorization)).toMatchObject(expected);
});

test('a form that is none, and one without a payload, are refused', async () => {
  const headers = { authorization: 'Bearer good-ann', 'content-type': 'multipart/form-data; boundary=x' };
  const answer = await fetch(`${server.url}/app/v69-describe`, { method: 'POST', headers, body: 'nonsense' });
  expect(answer.status).toBe(400);
  const form = new FormData();
  form.append('file', new Blob(['x']), 'file');
  expect(await post('v69-describe', form)).toEqual(refusal(400, 'MalformedBody'));
});

test('a form of thousands of parts is refused at once, and so is more than a few words from a stranger', async () => {
  const form = new FormData();
  for (let part = 0; part < 5000; part++) form.append('data', '{}');
  expect(await post('v69-describe', form)).toMatchObject({ status: 400 });
  // These 20,000 characters exceed a stranger's 10,000 bytes but not the 10,000,000 of a signed-in
  // user. The schema drops the unknown key, so the echoing call still answers 200.
  const words = JSON.stringify({ data: { words: 'x'.repeat(20_000) } });
  expect(await post('dummy-open', words, '')).toMatchObject({ status: 413 });
  expect(await post('v69-describe', words)).toMatchObject({ status: 200 });
});

test('a call that fails writes nothing and may be repeated; one that was served may not, also after a restart', async () => {
  // Keeps the log quiet and counts it: the two internal errors are logged, the refusal isn't.
  const error = jest.spyOn(console, 'error').mockImplementation();
  const payload = { requestId: 'second', text: 'b' };
  expect(await call('v69-write', { ...payload, outcome: 'refuse' })).toEqual(
    refusal(400, 'TooMany', { limit: 3 }, 'Too many lines'),
  );
  expect(await call('v69-write', { ...payload, outcome: 'break' })).toEqual(refusal(500, 'Internal', {}, 'Internal'));
  expect(await call('v69-write', { ...payload, outcome: 'answerBadly' })).toEqual(
    refusal(500, 'Internal', {}, 'Internal'),
  );
  // All three attempts bore the same request id. Had one been marked as served, the next would
  // have got a 409.
  expect(lines()).toEqual([]);
  expect(error).toHaveBeenCalledTimes(2);
  error.mockRestore();

  const first = await call('v69-write', payload);
  expect(first).toMatchObject({ status: 200 });
  // The details hold the first answer beside the code, so a client that lost it still gets its
  // writtenAt.
  expect(await call('v69-write', payload)).toEqual(refusal(409, 'DUPLICATE_REQUEST', first.body as object));
  // Some calls name the request beside their payload.
  expect(await call('v69-write?requestId=second', { text: 'b' })).toMatchObject({ status: 409 });
  // Request ids count per user, so bob may use the one that ann has used.
  expect(await call('v69-write', payload, 'Bearer good-bob')).toMatchObject({ status: 200 });
  await stop();
  await start();
  expect(await call('v69-write', payload)).toEqual(refusal(409, 'DUPLICATE_REQUEST', first.body as object));
  expect(lines()).toEqual(['b', 'b']);
});

test('what is written after a restart is later than all before, though the clock was set back meanwhile', async () => {
  // An hour ahead of the system's clock, which is then behind the last change as if it had been
  // set back.
  const changedAt = Date.now() + 3_600_000;
  await stop();
  await start(changedAt);
  // The area's clock starts at changedAt and is asked once for this call, hence exactly one
  // millisecond later.
  expect(await call('v69-write', { requestId: 'late', text: 'c' })).toEqual({
    status: 200,
    body: { result: { writtenAt: new Date(changedAt + 1).toISOString() } },
  });
});

test.each(['announced', 'unannounced'])(
  'a body of 100 MB, %s, is refused unread on a connection that goes on',
  async (kind) => {
    // With a single socket kept alive, the second request reuses the connection of the first
    // unless that was closed. The equal local port at the end tells.
    const agent = new Agent({ keepAlive: true, maxSockets: 1 });
    const part = Buffer.alloc(1_000_000, 'a');
    const send = (parts: number) =>
      new Promise<{ status?: number; port?: number }>((resolve, reject) => {
        // Without a content-length Node sends the body in chunks, so its size shows only as it
        // arrives.
        const sending = httpRequest(`${server.url}/app/v69-describe`, {
          agent,
          method: 'POST',
          headers: {
            authorization: 'Bearer good-ann',
            ...(kind === 'announced' && { 'content-length': parts * part.length }),
          },
        });
        // The answer must be drained, or its end doesn't come and the agent doesn't get the socket
        // back.
        sending.on('error', reject).on('response', (answer) => {
          const port = answer.socket.localPort;
          answer.resume().on('end', () => resolve({ status: answer.statusCode, port }));
        });
        // Each part waits until the one before is written; otherwise all 100 MB would queue up in
        // this process and spoil the measurement.
        const sendPart = (left: number): void => {
          if (left === 0) sending.end();
          else sending.write(part, () => sendPart(left - 1));
        };
        sendPart(parts);
      });
    const before = process.memoryUsage().rss;
    const refused = await send(100);
    expect(refused.status).toBe(413);
    // Client and server share this process, so a body kept in memory would add 100 MB, twice what
    // is allowed here.
    expect(process.memoryUsage().rss - before).toBeLessThan(50_000_000);
    // One part of 1,000,000 bytes is within the limit, but a row of a's isn't JSON: hence 400 and
    // not 413.
    expect(await send(1)).toEqual({ status: 400, port: refused.port });
    agent.destroy();
  },
);
