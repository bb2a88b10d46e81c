import { join, parse } from 'node:path';
import type { RawUserMessage, Stored } from 'shared/core/backend/raw';
import type { UserMessage } from 'shared/core/domain/message';
import { createRandom } from '../../service/random';
import { type BackEnd, startBackEnd } from '../backEnd';
import { makeDocuments } from '../makeDocuments';
import { startNetwork } from '../network';
import { bundleApp, createPhone } from '../phone';
import { type ChaosPhone, useAtRandom, watch } from './person';
import { createRecords, toCorrection } from './records';

/** SEED=… repeats the steps of that run, though not to the millisecond. STEPS=… makes a run as long as it takes. */
const seed = Number(process.env.SEED ?? Math.floor(Math.random() * 2 ** 31));
const stepCount = Number(process.env.STEPS ?? 2000);
const MOST_STEPS_AT_A_TIME = 2000;
const LONGEST_RUN_MS = process.env.STEPS ? Number.POSITIVE_INFINITY : 20_000;
/** A busy machine takes its time for each. */
const TIMEOUT_MS = 120_000 + 200 * stepCount;

/** When nothing has changed for so long, nothing more will. */
const PATIENCE_MS = 20_000;

const ownerIds = ['ann', 'ben'] as const;
const userIds = [...ownerIds, 'cem'] as const;
/** In the yard there's much to read for everybody but Cem. */
const roomIds = ['site', 'yard'] as const;
const YARD_LENGTH = 250;
const YARD_READ = 20;

let backEnd: BackEnd;
let phones: { ownerId: string; phone: ChaosPhone }[] = [];
const tokens: Record<string, string> = {};
const records = createRecords();

beforeAll(async () => {
  backEnd = await startBackEnd();
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'bridge' });
    for (const id of userIds) make.makeUser({ id, pools: { bridge: 'standard' } });
    for (const id of roomIds) {
      make.makeRoom({ id, poolId: 'bridge', memberIds: userIds });
      make.makeDirectory({ id: `plans of ${id}`, roomId: id });
    }
    const history = Array.from({ length: YARD_LENGTH }, (_, number) => ({
      senderId: 'cem',
      text: `Message ${number}`,
    }));
    const message = make.makeMessages('yard', history)[YARD_READ];
    make.readRoom({ roomId: 'yard', userIds, message });
    for (const userId of userIds) records.see('yard', userId, Number(message?.createdAt));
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

/** Also those below a photo. */
function readWords(message: UserMessage | Stored<RawUserMessage>): string {
  const words = message.type === 'image' ? message.attachment?.caption : 'text' in message && message.text;
  return (words || []).map((part) => ('content' in part ? part.content : part.type)).join(' ');
}

/** All that people see of a message, in a line. */
function describeMessage(message: UserMessage | Stored<RawUserMessage>): string {
  const { optimisticId, senderId, answerTo, deletedAt, reactions = {} } = message;
  const words = readWords(message);
  const emojis = Object.entries(reactions).map(([userId, { emoji }]) => `${emoji} ${userId}`);
  const status = 'sendingStatus' in message && message.sendingStatus !== 'persisted' ? message.sendingStatus : '';
  const parts = [optimisticId, senderId, words, answerTo, deletedAt && 'deleted', ...emojis.sort(), status];
  return parts.join('|');
}

const getChosen = (name: string, roomId: string, userId: string) =>
  records.getChosen(name === 'emoji' ? `emoji ${roomId}` : `${name} ${roomId}@${userId}`);

type StoredMessage = Stored<RawUserMessage> & { id: string };
/** Oldest first. */
async function readMessages(): Promise<StoredMessage[]> {
  const messages = (await backEnd.readAll('messages-projection-2n')) as unknown as StoredMessage[];
  return messages.sort((one, other) => one.createdAt.getTime() - other.createdAt.getTime());
}
const describeConversation = (messages: readonly StoredMessage[], roomId: string) =>
  messages.flatMap((message) => (message.roomId === roomId ? describeMessage(message) : [])).reverse();

/** Where the back end has another reaction than somebody has chosen, or other words than they have corrected theirs to. */
const findLostChoices = (messages: readonly StoredMessage[], userId: string) =>
  messages.flatMap((message) => {
    const { id, deletedAt, senderId, reactions } = message;
    if (deletedAt) return [];
    const all = [
      { id, userId, chosen: records.getChosen(`reaction ${id} ${userId}`), stored: reactions?.[userId]?.emoji },
    ];
    if (senderId === userId)
      all.push({ id, userId, chosen: records.getChosen(toCorrection(id)), stored: readWords(message) });
    return all.filter(({ chosen, stored }) => chosen && !chosen.includes(stored));
  });

/** What somebody has just chosen goes with their sign-out, so the phone gets the time to tell it before. */
async function untilChosen({ app }: ChaosPhone): Promise<void> {
  const userId = app.getUserId() ?? '';
  const isHeard = async (roomId: string) =>
    Object.entries((await backEnd.read(`roomCard-1n/${roomId}@${userId}`)) ?? {}).every(
      ([name, value]) => getChosen(name, roomId, userId)?.includes(value) ?? true,
    );
  for (const end = Date.now() + PATIENCE_MS; Date.now() < end; await pause()) {
    const areCardsRight = (await Promise.all(roomIds.map(isHeard))).every(Boolean);
    if (areCardsRight && findLostChoices(await readMessages(), userId).length === 0) return;
  }
}

/** What a phone holds back waits for its author, so everybody who has used it comes once more, and last its owner. */
async function sendAll(phone: ChaosPhone, ownerId: string): Promise<void> {
  for (const userId of [...userIds.filter((id) => id !== ownerId), ownerId]) {
    for (; phone.app.getUserId() !== userId; await pause()) {
      await phone.app.signIn(tokens[userId] ?? '').catch(phone.log.info);
    }
    const readUnsent = () =>
      Array.from(phone.app.getUnsent()).flatMap((message) => (message.senderId === userId ? message.optimisticId : []));
    expect(await untilSteady(readUnsent, [])).toEqual([]);
    await untilChosen(phone);
  }
}

/** Everything on both phones, at the back end and in people's memory has to agree once all is calm. */
async function checkAll(): Promise<void> {
  expect(records.faults).toEqual([]);
  await Promise.all(phones.map(({ phone }) => untilChosen(phone)));
  await Promise.all(phones.map(({ phone, ownerId }) => sendAll(phone, ownerId)));

  let stored = await readMessages();
  for (const { phone, ownerId } of phones) {
    for (const roomId of roomIds) {
      phone.app.openRoom(roomId);
      const readConversation = () => {
        phone.app.readAll();
        return Array.from(phone.app.getLoadedMessages(), describeMessage);
      };
      const shown = await untilSteady(readConversation, describeConversation(stored, roomId));
      // What waited for its next try may only have arrived since.
      stored = await readMessages();
      expect(shown).toEqual(describeConversation(stored, roomId));

      // With the newest message on screen the home list has nothing new.
      phone.app.showNewest();
      const readCard = async () => {
        const card = await backEnd.read(`roomCard-1n/${roomId}@${ownerId}`);
        const { archived, emoji, notificationSource, pinned, unread } = card ?? {};
        return { archived, emoji, notificationSource, pinned, unread };
      };
      for (const end = Date.now() + PATIENCE_MS; Date.now() < end; await pause()) {
        const card = await readCard();
        if (!card.unread && JSON.stringify(card) === JSON.stringify(phone.app.getCard(roomId))) break;
      }
      const card = await readCard();
      expect(card).toEqual({ ...phone.app.getCard(roomId), unread: false });
      for (const [name, value] of Object.entries(card)) {
        const chosen = getChosen(name, roomId, ownerId);
        if (chosen) expect([name, chosen]).toEqual([name, expect.arrayContaining([value])]);
      }
    }
    expect((await backEnd.read(`userUnreadPools/${ownerId}`))?.unreadPools).toEqual({ bridge: 0 });
  }
  expect(userIds.flatMap((userId) => findLostChoices(stored, userId))).toEqual([]);
  records.forgetChoices();
  await records.checkReading(backEnd);
  expect(records.faults).toEqual([]);

  // What was forwarded has the file of the message that it came from.
  const files = stored.flatMap((message) =>
    'attachment' in message && !message.forwarded ? message.attachment.original : [],
  );
  const contents = await Promise.all(files.map(async ({ downloadUrl }) => (await fetch(downloadUrl)).text()));
  expect(contents).toEqual(files.map(({ filename }) => parse(filename).name));
  expect(new Set(contents).size).toBe(contents.length);

  const { written, filed } = records;
  expect(filed.filter(({ name, isCertain }) => isCertain && !contents.includes(name))).toEqual([]);
  const storedIds = stored.flatMap(({ optimisticId }) => optimisticId ?? []);
  expect(new Set(storedIds).size).toBe(storedIds.length);
  expect(written.filter(({ id, isSafe, isDropped }) => isSafe && !isDropped && !storedIds.includes(id))).toEqual([]);
  // The back end gives what lies in a folder an id of its own.
  const getName = (message: StoredMessage) =>
    message.type === 'document' && !message.forwarded ? message.attachment.original.filename : message.optimisticId;
  expect(stored.filter((message) => getName(message)?.startsWith(message.senderId) === false)).toEqual([]);
  for (const { phone } of phones) {
    for (const userId of userIds) {
      // One that was taken back may return to the queue with a restart, when others have left already.
      const ids = written
        .filter((message) => message.phone === phone && message.senderId === userId)
        .filter(({ id, hasFile, isDropped }) => !hasFile && !isDropped && storedIds.includes(id))
        .map(({ id }) => id);
      expect(storedIds.filter((id) => ids.includes(id))).toEqual(ids);
    }
  }
}

test(
  `whatever happens on the way, every word arrives once and stays (SEED=${seed})`,
  async () => {
    const endsAt = Date.now() + LONGEST_RUN_MS;
    const randoms = phones.map((_, index) => createRandom(seed + index));
    /** The back end can't be asked while it restarts. */
    let lastTask = Promise.resolve();
    const doNext = (task: () => Promise<void>) => {
      lastTask = lastTask.then(task);
    };
    for (const { phone } of phones) watch(phone, records);
    for (let stepsLeft = stepCount; stepsLeft > 0 && Date.now() < endsAt; ) {
      let stepsUntilCalm = Math.min(stepsLeft, MOST_STEPS_AT_A_TIME);
      stepsLeft -= stepsUntilCalm;
      const isOver = () => stepsUntilCalm-- <= 0 || Date.now() > endsAt || records.faults.length > 0;
      const checks = setInterval(() => doNext(() => records.checkReading(backEnd)), 500);
      await Promise.all(
        phones.map(({ phone, ownerId }, index) =>
          useAtRandom(phone, ownerId, {
            random: randoms[index] ?? createRandom(seed),
            records,
            roomIds,
            tokens,
            isOver,
            restartBackEnd: () => doNext(() => backEnd.restart()),
          }),
        ),
      );
      clearInterval(checks);
      await lastTask;
      await checkAll();
    }
  },
  TIMEOUT_MS,
);
