import type { InputPartition, UserMessage } from 'shared/core/domain/message';
import type { Random } from '../../service/random';
import type { Phone } from '../phone';
import { createStepPicker } from './steps';

export type ChaosPhone = Phone<typeof import('./app')>;

/** What somebody wrote on a phone. */
export type Written = {
  readonly id: string;
  readonly senderId: string;
  readonly phone: ChaosPhone;
  /** The app may end now without losing it. */
  isSafe: boolean;
  /** Takes its place in the queue when its file is ready, behind what is written meanwhile. */
  readonly hasFile: boolean;
  /** Taken back before the phone knew that it had arrived, so that it may be there or not. */
  isDropped: boolean;
};

export type World = {
  readonly random: Random;
  /** In the order in which it happened. */
  readonly written: Written[];
  /** What each person signs in with, by user id. */
  readonly tokens: Readonly<Record<string, string>>;
  isOver(): boolean;
  restartBackEnd(): void;
};

const LONGEST_PAUSE_MS = 10;
/** How far up in the conversation people still react. */
const VIEW_LENGTH = 12;

/** How often each thing happens, compared with the others. */
const frequencies = {
  write: 80,
  writeTwice: 20,
  answer: 30,
  sendFile: 20,
  react: 140,
  takeReactionBack: 50,
  edit: 80,
  remove: 40,
  scroll: 30,
  leaveConversation: 10,
  signOut: 10,
  loseNetwork: 15,
  findNetwork: 50,
  breakConnections: 15,
  loseAnswer: 60,
  meetOutage: 30,
  changeSpeed: 10,
  restartApp: 10,
  restartBackEnd: 1,
};
type Step = keyof typeof frequencies;

/** Parts of their names. */
const calls = [
  'addTextMessage',
  'addFileMessage',
  'UploadPath',
  'editMessageText',
  'eactToMessage',
  'removeMessage',
  'acknowledgeReading',
];

const isStored = ({ sendingStatus, deletedAt }: UserMessage) => sendingStatus === 'persisted' && !deletedAt;
const isOwn = ({ isReply }: UserMessage) => !isReply;

/** Does to the phone whatever may happen to one. Most of the time its owner holds it. */
export async function useAtRandom(phone: ChaosPhone, ownerId: string, world: World): Promise<void> {
  const { random, written, tokens } = world;
  const { network, log } = phone;
  const pickStep = createStepPicker(random, frequencies);
  let isOffline = false;

  function send(hasFile: boolean, give: (id: string) => Promise<void>): void {
    const senderId = phone.app.getUserId();
    if (!senderId) return;
    const message = { id: `${senderId} ${written.length}`, senderId, phone, hasFile, isSafe: false, isDropped: false };
    written.push(message);
    give(message.id).then(() => {
      message.isSafe = true;
    });
  }
  const write = (answerTo?: string) =>
    send(false, (id) => {
      const text: InputPartition[] = [{ type: 'text', content: id }];
      if (random.between(1, 10) === 1) text.push({ type: 'mention', userId: ownerId });
      return phone.app.write(id, text, answerTo);
    });
  const pickMessage = (isWanted: (message: UserMessage) => boolean): UserMessage | undefined =>
    random.pick(phone.app.getMessages().slice(0, VIEW_LENGTH).filter(isWanted));

  const take: Record<Step, () => unknown> = {
    write: () => write(),
    writeTwice() {
      write();
      write();
    },
    answer: () => write(pickMessage(isStored)?.id),
    sendFile: () => send(true, phone.app.sendFile),
    react() {
      const message = pickMessage(isStored);
      if (message) phone.app.react(message.id, random.pick(['👍', '👀']));
    },
    takeReactionBack() {
      const userId = phone.app.getUserId() ?? '';
      const message = pickMessage((shown) => isStored(shown) && userId in shown.reactions);
      if (message) phone.app.react(message.id, message.reactions[userId]?.emoji ?? '');
    },
    edit() {
      const message = pickMessage((shown) => isStored(shown) && isOwn(shown) && shown.type === 'text');
      const content = `${message?.optimisticId}, or rather ${random.between(1, 1000)}`;
      if (message) phone.app.edit(message.id, [{ type: 'text', content }]);
    },
    remove() {
      const message = pickMessage((shown) => isOwn(shown) && !shown.deletedAt);
      if (!message) return;
      const dropped = written.find(({ id }) => id === message.optimisticId);
      if (dropped && !isStored(message)) dropped.isDropped = true;
      phone.app.remove(message);
    },
    scroll: () => phone.app.scroll(),
    leaveConversation: () => phone.app.closeConversation(),
    signOut: () => phone.app.signOut(),
    loseNetwork() {
      isOffline = true;
      network.cut();
    },
    findNetwork() {
      if (isOffline) network.restore();
      isOffline = false;
    },
    breakConnections() {
      network.cut();
      if (!isOffline) network.restore();
    },
    loseAnswer: () => network.loseNextAnswer(random.pick(calls)),
    meetOutage: () => network.answerForNext(random.pick(calls)),
    changeSpeed: () => network.delay(random.pick([0, 0, 20, 200])),
    async restartApp() {
      await phone.restartApp();
      if (isOffline) network.cut();
      await phone.app.untilStarted();
    },
    restartBackEnd: () => world.restartBackEnd(),
  };

  while (!world.isOver()) {
    if (!phone.app.getUserId()) {
      take.findNetwork();
      const userId = random.pick([ownerId, ownerId, ...Object.keys(tokens)]);
      log.info('step: sign in', userId);
      await phone.app.signIn(tokens[userId] ?? '').catch(log.info);
    }
    const step = pickStep();
    log.info('step:', step);
    await take[step]();
    await new Promise((resolve) => setTimeout(resolve, random.between(0, LONGEST_PAUSE_MS)));
  }
  network.restore();
  network.delay(0);
}
