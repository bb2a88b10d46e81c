import { setTimeout } from 'node:timers/promises';
import { openDatabase } from '../../database';
import { createDocumentStore, type SearchableStore } from '../store';
import { startLiveService } from '../testing/liveService';
import { createModelClient } from '../testing/modelClient';
import { gatheringMs } from './connections';
import { writeToken } from './request';
import type { Message } from './session';

let service: Awaited<ReturnType<typeof startLiveService>>;
const start = async (options?: { keepAliveMs?: number; documents?: SearchableStore }) => {
  service = await startLiveService(options);
  return service;
};
afterEach(() => service.close());

const database = 'projects/p/databases/d';
const root = `${database}/documents`;
const listen = (target: object) => ({ database, addTarget: { targetId: 2, ...target } });
const queryOf = (collectionId: string, query: object = {}) => ({
  query: { parent: root, structuredQuery: { from: [{ collectionId }], ...query } },
});
const listenTo = (collectionId: string, query?: object) => listen(queryOf(collectionId, query));

type Parameters = { readonly [name: string]: string | number | undefined };
const encode = (parameters: Parameters) =>
  new URLSearchParams(Object.entries(parameters).map(([name, value]) => [name, String(value)]));

/** The client's side of a channel, by hand. */
const call = (parameters: Parameters, form?: Parameters) =>
  fetch(
    `${service.url}/google.firestore.v1.Firestore/Listen/channel?${encode(parameters)}`,
    form && { method: 'POST', body: encode(form) },
  );
const formOf = (...messages: readonly unknown[]) => ({
  headers: 'X-Client:test\r\nAuthorization:Bearer ana\r\n',
  count: messages.length,
  ofs: 0,
  ...Object.fromEntries(messages.map((message, at) => [`req${at}___data__`, JSON.stringify(message)])),
});
const read = async (response: Response) => JSON.parse((await response.text()).replace(/^\d+\n/, ''));

async function open(...messages: readonly unknown[]): Promise<string> {
  const [[, [, id]]] = await read(await call({ RID: 1 }, formOf(...messages)));
  return id;
}

type Heard = readonly (readonly [number: number, messages: readonly Message[]])[];
const hear = async (id: string, acknowledged: number, isStreaming = false): Promise<Heard> =>
  read(await call({ SID: id, RID: 'rpc', AID: acknowledged, CI: isStreaming ? 0 : 1 }));

test('what may have been lost goes again, in both directions, and nothing counts twice', async () => {
  const { documents } = await start();
  documents.set('rooms/a', { n: 1 });
  const id = await open(listenTo('rooms'));
  const first = await hear(id, 0);
  expect(first.map(([number]) => number)).toEqual([1, 2, 3, 4]);
  expect(await hear(id, 0)).toEqual(first);
  expect(await read(await call({ SID: id, RID: 2, AID: 1 }, formOf(listenTo('rooms'))))).toEqual([
    0,
    4,
    expect.any(Number),
  ]);
  expect(await hear(id, 2)).toEqual(first.slice(2));
  documents.delete('rooms/a');
  expect((await hear(id, 4)).map(([number]) => number)).toEqual([5, 6]);
});

test('what overtakes another request is answered once that has arrived too', async () => {
  const { documents } = await start();
  documents.set('rooms/a', {});
  const id = await open(listenTo('rooms'));
  const { length } = await hear(id, 0);
  const ask = (targetId: number) => JSON.stringify({ database, addTarget: { ...queryOf('rooms'), targetId } });
  const requests = [
    { count: 1, ofs: 2, req0___data__: ask(20) },
    // What is repeated takes along what has been asked since.
    { count: 2, ofs: 1, req0___data__: ask(10), req2___data__: ask(30) },
  ];
  for (const [at, form] of requests.entries()) {
    expect((await call({ SID: id, RID: at + 2, AID: length }, form)).status).toBe(200);
  }
  const answers = JSON.stringify(await hear(id, length));
  expect(answers.match(/(?<="CURRENT","targetIds":.)\d+/g)).toEqual(['10', '20', '30']);
});

test('a stream is compressed, and yet tells of each change at once, through proxies too', async () => {
  const { documents } = await start();
  const id = await open(listenTo('rooms'));
  const stream = await call({ SID: id, RID: 'rpc', AID: 0, CI: 0 });
  expect(stream.headers.get('content-encoding')).toBe('gzip');
  expect(stream.headers.get('x-accel-buffering')).toBe('no');
  const reader = stream.body?.pipeThrough(new TextDecoderStream()).getReader();
  const hearOf = async (sought: string) => {
    for (let heard = ''; !heard.includes(sought); ) heard += (await reader?.read())?.value;
  };
  await hearOf('CURRENT');
  documents.set('rooms/a', {});
  await hearOf('rooms/a');
});

test('a change made in answer to another is told too', async () => {
  const documents = createDocumentStore(openDatabase(':memory:'));
  documents.onCommit(([change]) => change?.path === 'rooms/a' && documents.set('rooms/echo', {}));
  await start({ documents });
  const id = await open(listenTo('rooms'));
  const { length } = await hear(id, 0);
  documents.set('rooms/a', {});
  const change = await hear(id, length);
  const answer = await hear(id, length + change.length);
  expect(JSON.stringify([change, answer])).toMatch(/rooms\/a.*rooms\/echo/);
});

test('a client that does not read is not written to without end, and catches up', async () => {
  const { documents } = await start();
  const id = await open(listenTo('rooms'));
  const text = 'x'.repeat(60_000);
  for (let n = 0; n < 12; n++) {
    documents.set(`rooms/${n % 10}`, { n, text });
    // Each change is told by itself.
    await setTimeout(2 * gatheringMs);
  }
  const [, , pending] = await read(await call({ SID: id, RID: 2, AID: 0 }, formOf()));
  expect(pending).toBeLessThan(600_000);

  const client = createModelClient();
  const expected = documents.find({ collection: 'rooms' }).map(({ fields }) => String(fields.n));
  const numbers = () =>
    Object.values(client.shows(2)).map((fields) => (fields as { n: { integerValue: string } }).n.integerValue);
  for (let acknowledged = 0; numbers().sort().join() !== expected.sort().join(); ) {
    // A long stream ends by itself, since only with the next one does the client say what has arrived.
    const heard = await hear(id, acknowledged, acknowledged === 0);
    client.receive(heard.flatMap(([, messages]) => messages));
    acknowledged = heard.at(-1)?.[0] ?? 0;
  }
});

test('a lone change is told at once, and those that follow it closely come together', async () => {
  const { documents } = await start();
  const id = await open(listenTo('rooms'));
  const { length } = await hear(id, 0);
  for (const name of ['a', 'b', 'c']) documents.set(`rooms/${name}`, {});
  const heard = [...(await hear(id, length))];
  while (!JSON.stringify(heard).includes('rooms/c')) heard.push(...(await hear(id, length + heard.length)));
  const told = JSON.stringify(heard).match(/(?<=rooms\/)\w|NO_CHANGE/g);
  expect(told).toEqual(['a', 'NO_CHANGE', 'b', 'c', 'NO_CHANGE']);
});

test('where changes do not stop coming, more and more come together', async () => {
  const { documents } = await start();
  const id = await open(listenTo('rooms'));
  const { length } = await hear(id, 0);
  const startedAt = Date.now();
  for (let n = 0; n < 60; n++) {
    documents.set('rooms/a', { n });
    await setTimeout(25);
  }
  const updates = JSON.stringify(await hear(id, length)).match(/NO_CHANGE/g);
  expect(updates?.length).toBeLessThan((Date.now() - startedAt) / gatheringMs / 1.5);
});

test('a client that returns gets the answers to all that it asks for together', async () => {
  const { documents } = await start();
  documents.set('rooms/a', {});
  const targets = Array.from({ length: 40 }, (_, at) => ({
    ...queryOf('rooms'),
    targetId: at + 1,
    resumeToken: writeToken(documents.changedAt),
  }));
  const id = await open(...targets.map((addTarget) => ({ database, addTarget })));
  const heard = [...(await hear(id, 0))];
  const told = () => JSON.stringify(heard);
  while (!/"CURRENT","targetIds":\[40\].*NO_CHANGE/.test(told())) heard.push(...(await hear(id, heard.length)));
  // More than one where the machine is slow.
  expect(told().match(/NO_CHANGE/g)?.length).toBeLessThan(20);
});

test('a client that asks for much and reads nothing gets its answers one after the other', async () => {
  const { documents } = await start();
  for (let n = 0; n < 10; n++) documents.set(`rooms/${n}`, { text: 'x'.repeat(10_000) });
  const targetIds = Array.from({ length: 40 }, (_, at) => at + 1);
  const id = await open(...targetIds.map((targetId) => ({ database, addTarget: { ...queryOf('rooms'), targetId } })));
  const [, , pending] = await read(await call({ SID: id, RID: 2, AID: 0 }, formOf()));
  expect(pending).toBeLessThan(700_000);

  const client = createModelClient();
  const isComplete = (targetId: number) => client.sizeOf(targetId) === 10;
  for (let acknowledged = 0; !targetIds.every(isComplete); ) {
    const heard = await hear(id, acknowledged);
    client.receive(heard.flatMap(([, messages]) => messages));
    acknowledged = heard.at(-1)?.[0] ?? 0;
  }
});

test('asking without end fills neither the memory nor the time of others', async () => {
  const { documents } = await start();
  documents.set('rooms/a', { text: 'x'.repeat(600_000) });
  expect((await call({ RID: 1 }, formOf(...Array(10_000).fill({ removeTarget: 1 })))).status).toBe(400);

  // One that reads nothing of what it has asked for.
  const id = await open(listenTo('rooms'));
  const long = listenTo('rooms', { where: fieldFilter('EQUAL', { stringValue: 'x'.repeat(40_000) }).where });
  const send = (ofs: number) => call({ SID: id, RID: ofs, AID: 0 }, { ...formOf(...Array(20).fill(long)), ofs });
  const statuses = new Set<number>();
  for (let sent = 1; sent < 80; sent += 20) statuses.add((await send(sent)).status);
  expect([...statuses]).toEqual([200, 429]);
});

test('who is no longer signed in is told nothing more', async () => {
  const { documents, signedOut } = await start();
  const id = await open(listenTo('rooms'));
  const { length } = await hear(id, 0);
  signedOut.add('ana');
  documents.set('rooms/a', {});
  expect(await hear(id, length)).toEqual([
    [length + 1, [{ error: expect.objectContaining({ status: 'UNAUTHENTICATED' }) }]],
  ]);
});

test('a channel without a client goes, and the client is told to open another', async () => {
  await start({ keepAliveMs: 20 });
  const id = await open(listenTo('rooms'));
  await hear(id, 0);
  await setTimeout(300);
  const response = await call({ SID: id, RID: 'rpc', AID: 0, CI: 1 });
  expect([response.status, await response.text()]).toEqual([400, expect.stringMatching(/.Unknown SID/)]);
});

test.each([
  { title: 'no JSON', form: { count: 1, req0___data__: '{' } },
  { title: 'fewer messages than announced', form: { count: 1e9 } },
  { title: 'a message that is no record', form: formOf([1]) },
  { title: 'a target without a number', form: formOf({ database, addTarget: {} }) },
  { title: 'no database', form: formOf({ addTarget: { targetId: 2 } }) },
])('a channel is not opened with $title', async ({ form }) => {
  await start();
  expect((await call({ RID: 1 }, form)).status).toBe(400);
});

const field = { fieldPath: 'n' };
const fieldFilter = (op: string, value: object) => ({ where: { fieldFilter: { field, op, value } } });
const nest = (depth: number, inner: object): object =>
  depth === 0 ? inner : nest(depth - 1, { compositeFilter: { op: 'AND', filters: [inner] } });

test.each([
  { title: 'a path that climbs', message: listen({ documents: { documents: [`${root}/rooms/..`] } }) },
  { title: 'a collection in place of a document', message: listen({ documents: { documents: [`${root}/rooms`] } }) },
  { title: 'a name of another database', message: listen({ documents: { documents: ['projects/q/rooms/a'] } }) },
  { title: 'a collection with a slash', message: listenTo('rooms/a') },
  {
    title: 'a group of collections',
    message: listenTo('rooms', { from: [{ collectionId: 'a', allDescendants: true }] }),
  },
  { title: 'an unknown kind of query', message: listen({ pipelineQuery: {} }) },
  { title: 'an unknown operator', message: listenTo('rooms', fieldFilter('constructor', { integerValue: 1 })) },
  { title: 'an unknown value', message: listenTo('rooms', fieldFilter('EQUAL', { geoPointValue: {} })) },
  { title: 'a list operator without a list', message: listenTo('rooms', fieldFilter('IN', { integerValue: 1 })) },
  {
    title: 'any of thousands of values',
    message: listenTo('rooms', fieldFilter('IN', { arrayValue: { values: Array(2000).fill({ nullValue: null }) } })),
  },
  {
    title: 'an order by hundreds of fields',
    message: listenTo('rooms', { orderBy: Array(200).fill({ field }) }),
  },
  { title: 'endless filters', message: listenTo('rooms', { where: nest(500, fieldFilter('EQUAL', {}).where) }) },
  { title: 'an empty field name', message: listenTo('rooms', { orderBy: [{ field: { fieldPath: 'a..b' } }] }) },
  { title: 'a limit below one', message: listenTo('rooms', { limit: 0 }) },
  { title: 'a cursor longer than the order', message: listenTo('rooms', { startAt: { values: [{}, {}, {}] } }) },
])('refuses to listen to $title', async ({ message }) => {
  await start();
  const [[, [refusal]]] = (await hear(await open(message), 0)) as [[number, [Message]]];
  expect(refusal).toMatchObject({ targetChange: { targetChangeType: 'REMOVE', targetIds: [2], cause: { code: 3 } } });
});
