import type { InputPartition } from 'shared/core/domain/message';
import { createRandom } from '../../service/sample/random';
import { type BackEnd, startBackEnd } from '../backEnd';
import { makeDocuments } from '../makeDocuments';
import { startNetwork } from '../network';
import { buildApp, createPhone, type Phone } from './phone';

/** SEED=… repeats the steps of that run, as far as time allows; STEPS=… makes it longer. */
const seed = Number(process.env.SEED ?? Math.floor(Math.random() * 2 ** 31));
const stepCount = Number(process.env.STEPS ?? 2000);

const people = ['ann', 'ben', 'cem'];

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));
async function until(isReached: () => unknown, limitMs = 30_000): Promise<boolean> {
  for (const end = Date.now() + limitMs; Date.now() < end; await pause(5)) if (await isReached()) return true;
  return false;
}

type Written = { id: string; senderId: string; phone: number; isStored: boolean; isDropped: boolean };

let backEnd: BackEnd;
let phones: Phone[];
const tokens: Record<string, string> = {};
const log = process.env.LOG ? require('node:fs').createWriteStream(process.env.LOG) : undefined;
const line =
  (name: string) =>
  (...parts: any[]) =>
    log?.write(
      `${Date.now() % 1e7} ${name} ${parts
        .map((part) => part?.stack ?? (typeof part === 'object' ? JSON.stringify(part) : part))
        .join(' ')
        .slice(0, 600)}\n`,
    );
const logger = (name: string) =>
  Object.fromEntries(
    ['log', 'warn', 'error', 'info', 'debug'].map((level) => [level, line(`${name} ${level}`)]),
  ) as unknown as Console;

beforeAll(async () => {
  backEnd = await startBackEnd();
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'bridge' });
    for (const id of people) make.makeUser({ id, pools: { bridge: 'standard' } });
    make.makeRoom({ id: 'site', poolId: 'bridge', memberIds: ['ann', 'ben', 'cem'] });
  });
  for (const userId of people) {
    await backEnd.createAccount({ userId });
    tokens[userId] = await backEnd.customToken(userId);
  }
  const script = buildApp();
  phones = await Promise.all(
    [0, 1].map(async (n) => createPhone(script, await startNetwork(backEnd.url), logger(`phone${n}`))),
  );
}, 60_000);
afterAll(async () => {
  for (const phone of phones) {
    phone.end();
    await phone.network.stop();
  }
  await backEnd.stop();
});

const plain = (text: readonly InputPartition[]) =>
  text.map((part) => (part.type === 'text' ? part.content : `@${'userId' in part ? part.userId : ''}`)).join('');

test(
  `both phones show what the back end has, whatever happened (SEED=${seed})`,
  async () => {
    const written: Written[] = [];
    let backEndRestart: Promise<void> | undefined;
    let count = 0;
    const start = Date.now();

    async function use(index: number) {
      const phone = phones[index] as Phone;
      const random = createRandom(seed + index);
      const chance = (percent: number) => random.between(1, 100) <= percent;
      let isCut = false;
      function write(answerTo?: string) {
        const { app } = phones[index] as Phone;
        const senderId = app.getUserId();
        if (!senderId) return;
        count += 1;
        const message: Written = {
          id: `${senderId}-${count}`,
          senderId,
          phone: index,
          isStored: false,
          isDropped: false,
        };
        const text: InputPartition[] = [{ type: 'text', content: message.id }];
        if (chance(10)) text.push({ type: 'mention', userId: random.pick(people) });
        written.push(message);
        app.write(message.id, text, answerTo);
        void app.untilStored(message.id).then(() => {
          message.isStored = true;
        });
      }
      const pickMessage = (isOwn = false) => {
        const userId = phone.app.getUserId();
        const messages = phone.app
          .getMessages()
          .filter(
            (message) =>
              message.sendingStatus === 'persisted' && !message.deletedAt && (!isOwn || message.senderId === userId),
          );
        return messages.length > 0 ? messages[random.between(0, Math.min(messages.length, 12) - 1)] : undefined;
      };

      const steps: [weight: number, name: string, step: () => unknown][] = [
        [7, 'write', () => write()],
        [
          2,
          'write twice',
          () => {
            write();
            write();
          },
        ],
        [3, 'answer', () => write(pickMessage()?.id)],
        [
          14,
          'react',
          () => {
            const message = pickMessage();
            if (message) phone.app.react(message.id, random.pick(['👍', '👀']));
          },
        ],
        [
          5,
          'unreact',
          () => {
            const userId = phone.app.getUserId() ?? '';
            const message = phone.app.getMessages().find(({ reactions }) => userId in reactions);
            if (message) phone.app.react(message.id, message.reactions[userId]?.emoji ?? '');
          },
        ],
        [
          8,
          'edit',
          () => {
            const message = pickMessage(true);
            count += 1;
            if (message)
              phone.app.edit(message.id, [{ type: 'text', content: `${message.optimisticId} edited ${count}` }]);
          },
        ],
        [
          4,
          'remove',
          () => {
            const message = chance(70)
              ? pickMessage(true)
              : phone.app.getMessages().find(({ sendingStatus }) => sendingStatus !== 'persisted');
            if (!message) return;
            const known = written.find(({ id }) => id === message.optimisticId);
            if (known && message.sendingStatus !== 'persisted') known.isDropped = true;
            phone.app.remove(message);
          },
        ],
        [
          1.5,
          'lose the network',
          () => {
            isCut = true;
            phone.network.cut();
          },
        ],
        [
          5,
          'find the network',
          () => {
            if (isCut) {
              isCut = false;
              phone.network.restore();
            }
          },
        ],
        [
          6,
          'lose an answer',
          () =>
            phone.network.loseNextAnswer(
              random.pick(['addTextMessage', 'addTextMessage', 'editMessageText', 'eactToMessage', 'removeMessage']),
            ),
        ],
        [
          2,
          'break connections',
          () => {
            phone.network.cut();
            if (!isCut) phone.network.restore();
          },
        ],
        [
          0.1,
          'restart the back end',
          () => {
            backEndRestart ??= backEnd.restart().finally(() => {
              backEndRestart = undefined;
            });
          },
        ],
        [
          1,
          'restart the app',
          async () => {
            await phone.restartApp();
            if (isCut) phone.network.cut();
            await until(() => phone.app.getUserId(), 500);
          },
        ],
        [1, 'sign out', () => phone.app.signOut()],
        [2, 'scroll', () => phone.app.scrollUp()],
      ];
      const total = steps.reduce((sum, [weight]) => sum + weight, 0);
      function pickStep() {
        let at = random.between(0, total * 1000) / 1000;
        return steps.find(([weight]) => (at -= weight) <= 0) ?? steps[0]!;
      }

      for (let step = 0; step < stepCount / 2; step += 1) {
        if (!phone.app.getUserId()) {
          const userId = chance(70) ? (people[index] ?? '') : random.pick(people);
          if (isCut) {
            isCut = false;
            phone.network.restore();
          }
          line('step')(step, 'sign in', index, userId);
          await phone.app.signIn(tokens[userId] ?? '').catch((error) => line('step')(error.message));
          await until(() => phone.app.getUserId(), 500);
        }
        const [, name, run] = pickStep();
        line('step')(step, name, index, phone.app.getUserId());
        await run();
        await pause(random.between(0, 10));
      }
      line('step')('settle', index);
    }
    await Promise.all([0, 1].map(use));
    const t0 = Date.now();

    await backEndRestart;
    for (const { network } of phones) network.restore();
    async function signInAs(phone: Phone, userId: string) {
      while (phone.app.getUserId() !== userId) {
        if (phone.app.getUserId()) phone.app.signOut();
        await until(() => !phone.app.getUserId(), 1000);
        await phone.app.signIn(tokens[userId] ?? '').catch((error) => line('settle')(error));
        await until(() => phone.app.getUserId() === userId, 2000);
      }
    }
    await Promise.all(
      phones.map(async (phone, index) => {
        const owner = people[index] ?? '';
        await until(() => phone.app.isRestored());
        for (const userId of [...people.filter((id) => id !== owner), owner]) {
          const isWaiting = () => phone.app.getQueue().some(({ senderId }) => senderId === userId);
          if (!isWaiting() && userId !== owner) continue;
          await signInAs(phone, userId);
          for (let length = 1; length > 0; ) {
            const before = phone.app.getQueue().filter(({ senderId }) => senderId === userId).length;
            if (
              before === 0 ||
              !(await until(() => phone.app.getQueue().filter(({ senderId }) => senderId === userId).length !== before))
            )
              break;
          }
        }
        expect(phone.app.getQueue().map(({ optimisticId }) => optimisticId)).toEqual([]);
      }),
    );
    line('step')('sent', Date.now() - t0);

    const stored = ((await backEnd.readAll('messages-projection-2n')) as any[]).sort(
      (a, b) => b.createdAt - a.createdAt || (a.id < b.id ? 1 : -1),
    );
    const describe = (message: any) =>
      [
        message.optimisticId,
        message.senderId,
        plain(message.text),
        message.answerTo,
        Boolean(message.deletedAt),
        Object.entries(message.reactions ?? {})
          .map(([userId, { emoji }]: any) => `${userId}${emoji}`)
          .sort()
          .join(),
        message.sendingStatus ?? 'persisted',
      ].join(' ');
    const expected = stored.map(describe);
    for (const phone of phones) {
      const isSettled = () => {
        phone.app.scrollUp();
        return (
          phone.app.hasWholeConversation() &&
          JSON.stringify(phone.app.getMessages().map(describe)) === JSON.stringify(expected)
        );
      };
      await until(isSettled, 15_000);
      expect(phone.app.getMessages().map(describe)).toEqual(expected);
    }
    process.stderr.write(
      `${seed}: ${written.length} written, ${stored.length} stored, ${t0 - start} settled in ${Date.now() - t0} ms\n`,
    );

    for (const message of stored) expect(message.optimisticId.split('-')[0]).toBe(message.senderId);
    const storedIds = stored.map(({ optimisticId }) => optimisticId).reverse();
    expect(new Set(storedIds).size).toBe(storedIds.length);
    expect(written.filter(({ id, isStored, isDropped }) => isStored && !isDropped && !storedIds.includes(id))).toEqual(
      [],
    );
    for (const index of [0, 1])
      for (const userId of people) {
        const own = written
          .filter((message) => message.phone === index && message.senderId === userId && storedIds.includes(message.id))
          .map(({ id }) => id);
        expect(storedIds.filter((id) => own.includes(id))).toEqual(own);
      }
  },
  200_000 + stepCount * 50,
);
