import { join } from 'node:path';
import type { RawUserMessage, Stored } from 'shared/core/backend/raw';
import type { UserMessage } from 'shared/core/domain/message';
import { createRandom } from '../../service/random';
import { type BackEnd, startBackEnd } from '../backEnd';
import { makeDocuments } from '../makeDocuments';
import { startNetwork } from '../network';
import { bundleApp, createPhone } from '../phone';
import { type ChaosPhone, useAtRandom, type Written } from './person';

/** SEED=… repeats the steps of that run, though not to the millisecond. STEPS=… makes a run as long as it takes. */
const seed = Number(process.env.SEED ?? Math.floor(Math.random() * 2 ** 31));
const stepCount = Number(process.env.STEPS ?? 2000);
const LONGEST_RUN_MS = process.env.STEPS ? Number.POSITIVE_INFINITY : 20_000;
const TIMEOUT_MS = 120_000 + 50 * stepCount;

/** When nothing has changed for so long, nothing more will. */
const PATIENCE_MS = 20_000;

const ownerIds = ['ann', 'ben'] as const;
const userIds = [...ownerIds, 'cem'] as const;

let backEnd: BackEnd;
let phones: { ownerId: string; phone: ChaosPhone }[];
const tokens: Record<string, string> = {};

beforeAll(async () => {
  backEnd = await startBackEnd();
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'bridge' });
    for (const id of userIds) make.makeUser({ id, pools: { bridge: 'standard' } });
    make.makeRoom({ id: 'site', poolId: 'bridge', memberIds: userIds });
  });
  for (const userId of userIds) {
    await backEnd.createAccount({ userId });
    tokens[userId] = await backEnd.customToken(userId);
  }
  const app = bundleApp(join(__dirname, 'app.ts'));
  phones = await Promise.all(
    ownerIds.map(async (ownerId) => {
      const network = await startNetwork(backEnd.url);
      const keepsDocuments = ownerId === 'ann';
      return { ownerId, phone: await createPhone(app, network, `phone of ${ownerId}`, { keepsDocuments }) };
    }),
  );
}, 60_000);
afterAll(async () => {
  for (const { phone } of phones) {
    phone.end();
    await phone.network.stop();
  }
  await backEnd.stop();
});

const pause = () => new Promise((resolve) => setTimeout(resolve, 50));

/** Reads until it gets what is expected, or the same for so long that it will stay so. */
async function untilSteady(read: () => string[], expected: readonly string[]): Promise<string[]> {
  let lines = read();
  for (let since = Date.now(); Date.now() - since < PATIENCE_MS; ) {
    if (lines.join('\n') === expected.join('\n')) break;
    await pause();
    const next = read();
    if (next.join('\n') !== lines.join('\n')) since = Date.now();
    lines = next;
  }
  return lines;
}

/** All that people see of a message, in a line. */
function describeMessage(message: UserMessage | Stored<RawUserMessage>): string {
  const { optimisticId, senderId, answerTo, deletedAt, reactions = {} } = message;
  const words = 'text' in message ? message.text.map((part) => ('content' in part ? part.content : part.type)) : [];
  const emojis = Object.entries(reactions).map(([userId, { emoji }]) => `${emoji} ${userId}`);
  const status = 'sendingStatus' in message && message.sendingStatus !== 'persisted' ? message.sendingStatus : '';
  const parts = [optimisticId, senderId, words.join(' '), answerTo, deletedAt && 'deleted', ...emojis.sort(), status];
  return parts.join('|');
}

/** What a phone holds back waits for its author, so everybody who has used it comes once more, and last its owner. */
async function sendAll(phone: ChaosPhone, ownerId: string): Promise<void> {
  await phone.app.untilRestored();
  for (const userId of [...userIds.filter((id) => id !== ownerId), ownerId]) {
    for (; phone.app.getUserId() !== userId; await pause()) {
      await phone.app.signIn(tokens[userId] ?? '').catch(phone.log.info);
    }
    const readQueue = () =>
      Array.from(phone.app.getQueue()).flatMap((message) => (message.senderId === userId ? message.optimisticId : []));
    expect(await untilSteady(readQueue, [])).toEqual([]);
  }
}

test(
  `whatever happens on the way, every word arrives once and stays (SEED=${seed})`,
  async () => {
    const written: Written[] = [];
    const endsAt = Date.now() + LONGEST_RUN_MS;
    let stepsLeft = stepCount;
    const isOver = () => stepsLeft-- <= 0 || Date.now() > endsAt;
    let restarted = Promise.resolve();
    const restartBackEnd = () => {
      restarted = restarted.then(() => backEnd.restart());
    };
    await Promise.all(
      phones.map(({ phone, ownerId }, index) =>
        useAtRandom(phone, ownerId, { random: createRandom(seed + index), written, tokens, isOver, restartBackEnd }),
      ),
    );
    await restarted;
    await Promise.all(phones.map(({ phone, ownerId }) => sendAll(phone, ownerId)));

    const stored = (await backEnd.readAll('messages-projection-2n')) as unknown as Stored<RawUserMessage>[];
    stored.sort((one, other) => one.createdAt.getTime() - other.createdAt.getTime());
    const conversation = stored.map(describeMessage).reverse();
    for (const { phone } of phones) {
      const readConversation = () => {
        phone.app.scroll();
        return Array.from(phone.app.getMessages(), describeMessage);
      };
      expect(await untilSteady(readConversation, conversation)).toEqual(conversation);
    }

    // Both have the newest message on screen, so that the home list and the workspace have nothing new for them.
    for (const ownerId of ownerIds) {
      const readUnread = async () => [
        (await backEnd.read(`roomCard-1n/site@${ownerId}`))?.unread,
        (await backEnd.read(`userUnreadPools/${ownerId}`))?.unreadPools,
      ];
      for (const end = Date.now() + PATIENCE_MS; (await readUnread())[0] && Date.now() < end; ) await pause();
      expect(await readUnread()).toEqual([false, { bridge: 0 }]);
    }

    const files = stored.filter((message) => message.type === 'document');
    const contents = files.map(async ({ attachment }) => (await fetch(attachment.original.downloadUrl)).text());
    expect(await Promise.all(contents)).toEqual(files.map(({ optimisticId }) => optimisticId));

    const storedIds = stored.map(({ optimisticId = '' }) => optimisticId);
    expect(new Set(storedIds).size).toBe(storedIds.length);
    expect(written.filter(({ id, isSafe, isDropped }) => isSafe && !isDropped && !storedIds.includes(id))).toEqual([]);
    expect(stored.filter(({ optimisticId, senderId }) => !optimisticId?.startsWith(senderId))).toEqual([]);
    for (const { phone } of phones) {
      for (const userId of userIds) {
        const ids = written.flatMap((message) =>
          message.phone === phone && message.senderId === userId && !message.hasFile && storedIds.includes(message.id)
            ? message.id
            : [],
        );
        expect(storedIds.filter((id) => ids.includes(id))).toEqual(ids);
      }
    }
  },
  TIMEOUT_MS,
);
