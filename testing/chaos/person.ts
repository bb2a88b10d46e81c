import type { InputPartition, UserMessage } from 'shared/core/domain/message';
import type { Random } from '../../service/sample/random';
import type { Phone } from './phone';

/** What was written on a phone, in this order. */
export type Written = {
  readonly id: string;
  readonly senderId: string;
  readonly phone: Phone;
  /** The app may end now without losing it. */
  isSafe: boolean;
  /** Its author took it back before the back end had told that it's there. */
  isDropped: boolean;
};

type World = {
  readonly random: Random;
  readonly written: Written[];
  /** By user id. */
  readonly tokens: Readonly<Record<string, string>>;
  restartBackEnd(): void;
};

const LONGEST_PAUSE_MS = 10;
/** How far up in the conversation people still react. */
const VIEW_LENGTH = 12;
const calls = ['addTextMessage', 'editMessageText', 'eactToMessage', 'removeMessage'];

const pause = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds));

/** Does to the phone whatever may happen to one. Most of the time it's its owner who holds it. */
export async function useAtRandom(phone: Phone, ownerId: string, stepCount: number, world: World): Promise<void> {
  const { random, written, tokens } = world;
  const { network, log } = phone;
  let isOffline = false;

  function write(answerTo?: string): void {
    const senderId = phone.app.getUserId();
    if (!senderId) return;
    const message = { id: `${senderId} ${written.length}`, senderId, phone, isSafe: false, isDropped: false };
    written.push(message);
    const mention: InputPartition[] = random.between(1, 10) === 1 ? [{ type: 'mention', userId: ownerId }] : [];
    phone.app.write(message.id, [{ type: 'text', content: message.id }, ...mention], answerTo).then(() => {
      message.isSafe = true;
    });
  }
  function pickMessage(isWanted: (message: UserMessage) => boolean = () => true): UserMessage | undefined {
    return random.pick(phone.app.getMessages().slice(0, VIEW_LENGTH).filter(isWanted));
  }
  const isStored = ({ sendingStatus, deletedAt }: UserMessage) => sendingStatus === 'persisted' && !deletedAt;
  const isOwn = ({ isReply }: UserMessage) => !isReply;

  const steps: Record<string, readonly [frequency: number, step: () => unknown]> = {
    write: [80, () => write()],
    writeTwice: [
      20,
      () => {
        write();
        write();
      },
    ],
    answer: [30, () => write(pickMessage(isStored)?.id)],
    react: [
      140,
      () => {
        const message = pickMessage(isStored);
        if (message) phone.app.react(message.id, random.pick(['👍', '👀']));
      },
    ],
    takeReactionBack: [
      50,
      () => {
        const userId = phone.app.getUserId() ?? '';
        const message = pickMessage((shown) => isStored(shown) && userId in shown.reactions);
        if (message) phone.app.react(message.id, message.reactions[userId]?.emoji ?? '');
      },
    ],
    edit: [
      80,
      () => {
        const message = pickMessage((shown) => isStored(shown) && isOwn(shown));
        const content = `${message?.optimisticId} changed ${random.between(1, 1000)}`;
        if (message) phone.app.edit(message.id, [{ type: 'text', content }]);
      },
    ],
    remove: [
      40,
      () => {
        const message = pickMessage((shown) => isOwn(shown) && !shown.deletedAt);
        if (!message) return;
        const known = written.find(({ id }) => id === message.optimisticId);
        if (known && !isStored(message)) known.isDropped = true;
        phone.app.remove(message);
      },
    ],
    scroll: [30, () => phone.app.scroll()],
    leaveConversation: [10, () => phone.app.closeConversation()],
    signOut: [10, () => phone.app.signOut()],
    loseNetwork: [
      15,
      () => {
        isOffline = true;
        network.cut();
      },
    ],
    findNetwork: [50, () => findNetwork()],
    breakConnections: [
      15,
      () => {
        network.cut();
        if (!isOffline) network.restore();
      },
    ],
    loseAnswer: [60, () => network.loseNextAnswer(random.pick(calls))],
    slowDown: [10, () => network.delay(random.pick([0, 0, 20, 200]))],
    restartApp: [
      10,
      async () => {
        await phone.restartApp();
        if (isOffline) network.cut();
        await phone.app.untilStarted();
      },
    ],
    restartBackEnd: [1, () => world.restartBackEnd()],
  };
  const names = Object.entries(steps).flatMap(([name, [frequency]]) => Array<string>(frequency).fill(name));

  function findNetwork(): void {
    if (isOffline) network.restore();
    isOffline = false;
  }
  async function signIn(): Promise<void> {
    findNetwork();
    const userId = random.pick([ownerId, ownerId, ...Object.keys(tokens)]);
    log.info('step signIn', userId);
    await phone.app.signIn(tokens[userId] ?? '').catch((error) => log.info(error));
  }

  for (let count = 0; count < stepCount; count += 1) {
    if (!phone.app.getUserId()) await signIn();
    const name = random.pick(names);
    log.info('step', count, name);
    await steps[name]?.[1]();
    await pause(random.between(0, LONGEST_PAUSE_MS));
    for (const problem of phone.app.getProblems().splice(0)) { log.info('PROBLEM', problem); process.stderr.write(`${problem}\n`); }
  }
  findNetwork();
  network.delay(0);
}
