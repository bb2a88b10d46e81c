import type { RawTextMessage, Stored } from 'shared/core/backend/raw/index';
import type { UserMessage } from 'shared/core/domain/message';
import { createRandom } from '../../service/sample/random';
import { type BackEnd, startBackEnd } from '../backEnd';
import { makeDocuments } from '../makeDocuments';
import { startNetwork } from '../network';
import { useAtRandom, type Written } from './person';
import { buildApp, createPhone, type Phone } from './phone';

/**
 * SEED=… repeats the steps of that run, though not to the millisecond; STEPS=… makes it longer. LOG=… names a folder for
 * what each phone went through.
 */
const seed = Number(process.env.SEED ?? Math.floor(Math.random() * 2 ** 31));
const stepCount = Number(process.env.STEPS ?? 2000);

/** Nothing more is to come when nothing has changed for so long. */
const PATIENCE_MS = 20_000;

const ownerIds = ['ann', 'ben'] as const;
const userIds = [...ownerIds, 'cem'];

let backEnd: BackEnd;
let phones: Phone[];
const tokens: Record<string, string> = {};

beforeAll(async () => {
  backEnd = await startBackEnd();
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'bridge' });
    for (const id of userIds) make.makeUser({ id, pools: { bridge: 'standard' } });
    make.makeRoom({ id: 'site', poolId: 'bridge', memberIds: ['ann', 'ben', 'cem'] });
  });
  for (const userId of userIds) {
    await backEnd.createAccount({ userId });
    tokens[userId] = await backEnd.customToken(userId);
  }
  const app = buildApp();
  phones = await Promise.all(
    ownerIds.map(async (ownerId) => createPhone(app, await startNetwork(backEnd.url), `phone of ${ownerId}`)),
  );
}, 60_000);
afterAll(async () => {
  for (const phone of phones) {
    phone.end();
    await phone.network.stop();
  }
  await backEnd.stop();
});

/** Reads until it gets what is expected, or the same for so long that it will stay so. */
async function untilSteady(read: () => string[], expected: readonly string[] = []): Promise<string[]> {
  let value = read();
  for (let since = Date.now(); Date.now() - since < PATIENCE_MS; ) {
    if (value.join('\n') === expected.join('\n')) break;
    await new Promise((resolve) => setTimeout(resolve, 50));
    const next = read();
    if (next.join('\n') !== value.join('\n')) since = Date.now();
    value = next;
  }
  return value;
}

/** All that people see of a message, in a line. */
function describeMessage(message: UserMessage | Stored<RawTextMessage>): string {
  const { optimisticId, senderId, answerTo, deletedAt, reactions = {} } = message;
  const words = 'text' in message ? message.text.map((part) => ('content' in part ? part.content : part.type)) : [];
  const emojis = Object.entries(reactions).map(([userId, { emoji }]) => `${emoji} ${userId}`);
  const status = 'sendingStatus' in message && message.sendingStatus !== 'persisted' ? message.sendingStatus : '';
  return [optimisticId, senderId, words.join(' '), answerTo, deletedAt && 'deleted', ...emojis.sort(), status].join(
    '|',
  );
}

/** What a phone holds back waits for its author, so everybody who has used it comes once more. The owner stays. */
async function sendAll(phone: Phone, ownerId: string): Promise<void> {
  await phone.app.untilRestored();
  for (const userId of [...userIds.filter((id) => id !== ownerId), ownerId]) {
    while (phone.app.getUserId() !== userId) await phone.app.signIn(tokens[userId] ?? '').catch(() => {});
    const readQueue = () =>
      Array.from(phone.app.getQueue(), ({ optimisticId, senderId }) => (senderId === userId ? optimisticId : ''));
    expect((await untilSteady(() => readQueue().filter(Boolean))).filter(Boolean)).toEqual([]);
  }
}

test(`whatever happens on the way, every word arrives once and stays (SEED=${seed})`, async () => {
  const written: Written[] = [];
  let restarting: Promise<void> | undefined;
  const restartBackEnd = () => {
    restarting ??= backEnd.restart().finally(() => {
      restarting = undefined;
    });
  };
  await Promise.all(
    phones.map((phone, index) => {
      const world = { random: createRandom(seed + index), written, tokens, restartBackEnd };
      return useAtRandom(phone, ownerIds[index] ?? '', stepCount / phones.length, world);
    }),
  );
  await restarting;
  await Promise.all(phones.map((phone, index) => sendAll(phone, ownerIds[index] ?? '')));

  const documents = (await backEnd.readAll('messages-projection-2n')) as unknown as readonly Stored<RawTextMessage>[];
  const stored = documents.toSorted((a, b) => a.createdAt.getTime() - b.createdAt.getTime());
  const expected = stored.map(describeMessage).reverse();
  for (const phone of phones) {
    const readConversation = () => {
      phone.app.scroll();
      return Array.from(phone.app.getMessages(), describeMessage);
    };
    expect(await untilSteady(readConversation, expected)).toEqual(expected);
  }

  for (const phone of phones) process.stderr.write(`compared ${(phone.app as any).getCompared()}\n`);
  const storedIds = stored.map(({ optimisticId }) => optimisticId);
  expect(storedIds).toHaveLength(new Set(storedIds).size);
  expect(stored.filter(({ senderId, optimisticId }) => !optimisticId?.startsWith(senderId))).toEqual([]);
  expect(written.filter(({ id, isSafe, isDropped }) => isSafe && !isDropped && !storedIds.includes(id))).toEqual([]);
  for (const phone of phones) {
    for (const userId of userIds) {
      const ids = written
        .filter((message) => message.phone === phone && message.senderId === userId)
        .map(({ id }) => id);
      const order = storedIds.map((id) => ids.indexOf(id ?? '')).filter((place) => place >= 0);
      expect(order).toEqual(order.toSorted((a, b) => a - b));
    }
  }
}, 600_000);
