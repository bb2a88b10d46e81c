/*
 * Plays the owner of a phone who does random things with it until the world is over. `useAtRandom`
 * draws a step, carries it out on the app, the network or the clock, and tells `records` what
 * should come of it. `watch` reports what the phone shows and has to be attached again after each
 * restart of the app. Whatever contradicts the records is pushed to `faults` as a sentence and
 * doesn't stop the run.
 */
import type { InputPartition, UserMessage } from 'shared/core/domain/message';
import type { Random } from '../../service/random';
import type { Phone } from '../phone';
import { isCorrection, type Records, toCorrection } from './records';
import { createStepPicker } from './steps';

export type ChaosPhone = Phone<typeof import('./app')>;

export type World = {
  readonly random: Random;
  readonly records: Records;
  readonly roomIds: readonly string[];
  /** What each person signs in with, by user id. */
  readonly tokens: Readonly<Record<string, string>>;
  /**
   * Asked only between steps, so a step that has begun is still finished.
   */
  isOver(): boolean;
  restartBackEnd(): void;
};

const LONGEST_PAUSE_MS = 10;
/** Nobody waits longer for what they have just written, whatever the network does. */
const PATIENCE_MS = 10_000;
/** To the far side of midnight, as it were. */
const CLOCK_ERRORS_MS = [0, 0, -5 * 60_000, 4 * 60_000];

/** How often each thing happens, compared with the others. */
const frequencies = {
  write: 80,
  writeTwice: 20,
  writeAndLook: 10,
  answer: 30,
  sendFile: 20,
  sendPhoto: 15,
  speak: 15,
  forward: 20,
  fileDocument: 10,
  type: 60,
  sendTyped: 20,
  react: 140,
  takeReactionBack: 50,
  edit: 80,
  remove: 40,
  readOn: 40,
  readBack: 40,
  showNewest: 20,
  mute: 10,
  pin: 10,
  archive: 5,
  changeEmoji: 10,
  openRoom: 15,
  leaveRoom: 10,
  putAway: 10,
  signOut: 10,
  loseNetwork: 15,
  fallSilent: 8,
  findNetwork: 50,
  breakConnections: 15,
  loseAnswer: 80,
  meetOutage: 30,
  changeSpeed: 10,
  setClock: 3,
  restartApp: 10,
  followLink: 4,
  restartBackEnd: 1,
};
/**
 * Taken from the frequencies, so the compiler demands an action in `take` for each name listed
 * there.
 */
type Step = keyof typeof frequencies;

/** Parts of their names. */
const calls = [
  'addTextMessage',
  'addFileMessage',
  'addAudioMessage',
  'forwardMessage',
  'OneshotImage',
  'UploadPath',
  'DirectoryFiles',
  'editMessage',
  'eactToMessage',
  'removeMessage',
  'acknowledgeReading',
  'pinRoom',
  'setArchive',
  'setRoomEmoji',
  'NotificationFilter',
];

/**
 * A message that is still being sent has no settled place at the back end, and a deleted one can't
 * be answered or edited, so steps that need either leave both out.
 */
const isStored = ({ sendingStatus, deletedAt }: UserMessage) => sendingStatus === 'persisted' && !deletedAt;
const isOwn = ({ isReply }: UserMessage) => !isReply;
const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** Nobody is told that a message was read by somebody who hasn't seen it. */
function checkReceipts({ app }: ChaosPhone, { faults, isSeen }: Records): void {
  for (const message of app.getMessages()) {
    if (!isStored(message) || !isOwn(message)) continue;
    for (const readerId of app.getReaders(message)) {
      // Uses the same measure that `watch` hands to `records.see`, the message's creation time, so
      // the two can be compared.
      const hasSeen = isSeen(message.roomId, readerId, message.createdAt.getTime());
      if (!hasSeen) faults.push(`${message.optimisticId} is shown as read by ${readerId}, who has never seen it`);
    }
  }
}

/** Follows what comes on the phone's screen, until the app ends. */
export function watch(phone: ChaosPhone, records: Records): void {
  const { app } = phone;
  app.watch({
    onView(roomId, rows) {
      const userId = app.getUserId();
      // Rows that arrive while the screen is dark or nobody is signed in haven't been seen by
      // anybody.
      if (!userId || !app.isLit()) return;
      for (const row of rows) {
        // One's own words that are still on their way don't count as seen: they aren't stored yet.
        const isThere = row.type === 'log' || row.sendingStatus === 'persisted';
        if (isThere) records.see(roomId, userId, row.createdAt.getTime());
      }
    },
    onLostPlace(roomId, former, next) {
      const fault = `${app.getUserId()} read ${former[0]} in ${roomId}, and was led to ${next[0]}`;
      phone.log.trace(fault);
      records.faults.push(fault);
    },
    // An error leaves open whether this phone's choices took effect. One about words puts only its
    // corrections in doubt, any other only the choices that aren't corrections.
    onError: (isAboutWords) =>
      records.doubtChoices((chosenOn, name) => chosenOn === phone && isCorrection(name) === isAboutWords),
  });
}

/** Does to the phone whatever may happen to one. Most of the time its owner holds it. */
export async function useAtRandom(phone: ChaosPhone, ownerId: string, world: World): Promise<void> {
  const { random, records, roomIds, tokens } = world;
  const { written, faults } = records;
  const { network, log } = phone;
  const pickStep = createStepPicker(random, frequencies);
  // What the steps believe about the network. `restartApp` and `breakConnections` go by it so that
  // they don't end an outage that another step began.
  let isOffline = false;

  // Notes a message as written and hands its id to `give`, without waiting for the outcome. Gives
  // undefined and notes nothing when nobody is signed in, no room is known or there's no field to
  // type in.
  async function send(
    hasFile: boolean,
    give: (id: string) => Promise<void>,
    roomId = phone.app.getRoomId(),
  ): Promise<string | undefined> {
    const senderId = phone.app.getUserId();
    const hasField = phone.app.getTyped() !== undefined;
    if (!senderId || !roomId || !hasField) return undefined;
    // The number grows with every message noted, and nothing is awaited before the push below. Two
    // calls in a row therefore get different ids, such as `ann 12` and `ann 13`.
    const id = `${senderId} ${written.length}`;
    const message = { id, senderId, roomId, phone, hasFile, isSafe: false, isDropped: false };
    // Noted before it's handed over, so that a message that gets lost on the way is still known.
    // It counts as safe only once `give` has resolved.
    written.push(message);
    give(id).then(() => {
      message.isSafe = true;
    });
    return id;
  }
  const write = (answerTo?: string) =>
    send(false, (id) => {
      const text: InputPartition[] = [{ type: 'text', content: id }];
      if (random.between(1, 10) === 1) text.push({ type: 'mention', userId: ownerId });
      return phone.app.write(id, text, answerTo);
    });
  const pickMessage = (isWanted: (message: UserMessage) => boolean): UserMessage | undefined =>
    random.pick(phone.app.getMessages().filter(isWanted));

  // Worked out anew on each call, because the user and the room can change while a step waits.
  const getDraftKey = () => `${phone.app.getUserId()} in ${phone.app.getRoomId()}`;
  /** Whoever comes to a room finds there what they had begun to write, once there is a field. */
  async function findDraft(): Promise<void> {
    const key = getDraftKey();
    const expected = records.getDrafts(phone, key);
    // A missing field and a wrong text get different patience: after one second without a field
    // the search ends quietly, while a field with unexpected text has ten seconds to come right
    // before it's a fault.
    const fieldEnd = Date.now() + 1000;
    for (const end = Date.now() + PATIENCE_MS; ; await pause(5)) {
      // Somebody else has signed in meanwhile, or gone to another room.
      if (getDraftKey() !== key) return;
      const typed = phone.app.getTyped();
      if (typed !== undefined && expected.includes(typed)) return records.findDraft(phone, key, typed);
      if (Date.now() < (typed === undefined ? fieldEnd : end) && phone.app.getUserId()) continue;
      if (typed !== undefined) faults.push(`${key} had begun to write ${expected.join(' or ')}, and finds ${typed}`);
      return;
    }
  }

  function react(message: UserMessage | undefined, emoji: string): void {
    const userId = phone.app.getUserId() ?? '';
    if (!message) return;
    // Choosing the emoji one already has takes it back, so what's expected then is no reaction at
    // all. `takeReactionBack` relies on this by passing the person's present emoji.
    const isTakenBack = message.reactions[userId]?.emoji === emoji;
    records.choose(phone, `reaction ${message.id} ${userId}`, isTakenBack ? undefined : emoji);
    phone.app.react(message.id, emoji);
  }
  /** Of what home says about the room. */
  function choose<Value>(name: string, isForAll: boolean, value: Value, act: (value: Value) => void): void {
    const roomId = phone.app.getRoomId();
    if (!roomId || !phone.app.getCard(roomId)) return;
    // The name says whose choice it is: `pinned site@ann` belongs to ann alone, `emoji site` to
    // everybody in the room. It's noted before the app acts, so that an early answer finds it
    // there.
    records.choose(phone, `${name} ${roomId}${isForAll ? '' : `@${phone.app.getUserId()}`}`, value);
    act(value);
  }

  async function restartApp(link?: string): Promise<void> {
    const roomId = phone.app.getRoomId();
    // Choices still under way may be lost with the app, so they're no longer insisted on.
    // Corrections are left out of this and remain expected.
    records.doubtChoices((chosenOn, name) => chosenOn === phone && !isCorrection(name));
    records.interrupt(phone);
    await phone.restartApp(link);
    // The restarted app knows nothing of the former watcher.
    watch(phone, records);
    // An outage outlasts the restart, though one that began as silence goes on as a cut.
    if (isOffline) network.cut();
    phone.app.openRoom(roomId);
    await phone.app.untilStarted();
    await phone.app.untilRestored();
    for (const end = Date.now() + PATIENCE_MS; !phone.app.isDraftShown() && Date.now() < end; ) await pause(5);
    // After a link somebody else may be signed in, so the former person's draft isn't looked for.
    if (!link) await findDraft();
  }
  /** Somebody's sign-in link starts the app, twice. Whoever is there decides whether they give way, and once is enough. */
  async function followLink(): Promise<void> {
    isOffline = false;
    network.restore();
    network.delay(0);
    const guestId = random.pick(Object.keys(tokens)) ?? ownerId;
    const link = `/auth?token=${tokens[guestId]}`;
    const formerId = phone.app.getUserId();
    const isWelcome = random.pick([true, false]);
    const isFree = formerId === undefined || formerId === guestId;
    // With ann signed in and a link for ben, a welcome leads to ben and a refusal leaves ann. If
    // nobody is there, or ben himself, it's ben in either case.
    const expectedId = isWelcome || isFree ? guestId : formerId;
    await restartApp(link);
    let isAsked = false;
    for (const end = Date.now() + PATIENCE_MS; Date.now() < end; await pause(5)) {
      // Once a question has been answered, `answer` isn't called again. Unless the place was free,
      // the right user alone doesn't end the wait, because before the question that may simply be
      // the former one.
      isAsked ||= phone.app.answer(isWelcome);
      if ((isAsked || isFree) && phone.app.getUserId() === expectedId) break;
    }
    const userId = phone.app.getUserId();
    // While the back end is down a link has no say, and nobody comes in.
    if (userId === guestId && expectedId !== guestId) faults.push(`${guestId} came by a link in place of ${formerId}`);
    // Goes on only when the guest has taken somebody's place. The same link then starts the app
    // once more, and no question may appear, as the guest is already the one signed in.
    if (userId !== guestId || isFree) return;
    await pause(500);
    await restartApp(link);
    await pause(100);
    if (phone.app.answer(false)) faults.push(`${guestId}, who came by a link, was asked to give way to themselves`);
  }

  const take: Record<Step, () => unknown> = {
    // `void` drops the promise, so the main loop goes on while the message is being sent. Steps
    // that return their promise hold the loop up.
    write: () => void write(),
    writeTwice() {
      void write();
      void write();
    },
    async writeAndLook() {
      const id = await write();
      // Doesn't run at all when nothing was written. Signing out ends the search without a fault,
      // since the message can't be in view then.
      for (const end = Date.now() + PATIENCE_MS; id; await pause(5)) {
        if (phone.app.getMessages().some(({ optimisticId }) => optimisticId === id)) return;
        if (!phone.app.getUserId()) return;
        if (Date.now() > end) return faults.push(`${id} was nowhere in sight`);
      }
    },
    // Without a stored message in view this is an ordinary one that answers nothing.
    answer: () => void write(pickMessage(isStored)?.id),
    sendFile: () => void send(true, phone.app.sendFile),
    sendPhoto: () => void send(true, phone.app.sendPhoto),
    speak: () => void send(true, phone.app.speak),
    forward() {
      // One that is gone would be refused, and wait for somebody to drop it.
      const message = pickMessage(
        (shown) => !shown.deletedAt && !shown.forwarded && !records.removedIds.has(shown.optimisticId ?? shown.id),
      );
      const roomId = random.pick(roomIds);
      if (!message || !roomId) return;
      // `remove` passes over what stands here, just as this step passes over what was removed.
      // Otherwise a forward could meet a message that vanishes while it's on its way.
      records.forwardedIds.add(message.optimisticId ?? message.id);
      // The target room is passed along, because the new message belongs there and not in the room
      // that is open.
      void send(false, (id) => phone.app.forward(id, message, roomId), roomId);
    },
    async fileDocument() {
      const userId = phone.app.getUserId();
      const roomId = phone.app.getRoomId();
      if (!userId || !roomId) return;
      const name = `${userId} files ${records.filed.length} on the phone of ${ownerId}`;
      await phone.app.fileDocument(`plans of ${roomId}`, name);
      // Comes after the wait, so a document is expected only once the app has finished filing it.
      records.file(phone, name);
    },
    async type() {
      // What was there before is checked first, as the new text is built on it and would otherwise
      // hide a lost draft.
      await findDraft();
      const typed = phone.app.getTyped();
      if (typed === undefined) return;
      // An empty field starts with the draft's key, a filled one is continued: `ann in site 512`
      // may become `ann in site 512 77`. A text found in the wrong place thus tells where it came
      // from.
      const whole = `${typed || getDraftKey()} ${random.between(1, 1000)}`;
      phone.app.type(whole);
      records.type(phone, getDraftKey(), whole);
    },
    async sendTyped() {
      await findDraft();
      if (!phone.app.getTyped()) return;
      void send(false, phone.app.sendTyped);
      records.type(phone, getDraftKey(), '');
      // The field was noted as empty just above, so this finds out whether the sent words are
      // still standing in it.
      await findDraft();
    },
    react: () => react(pickMessage(isStored), random.pick(['👍', '👀'])),
    takeReactionBack() {
      const userId = phone.app.getUserId() ?? '';
      const message = pickMessage((shown) => isStored(shown) && userId in shown.reactions);
      react(message, message?.reactions[userId]?.emoji ?? '');
    },
    async edit() {
      const hasWords = ({ type }: UserMessage) => type === 'text' || type === 'image';
      // Whoever wants to correct something scrolls to it, and waits until it has left.
      const findOwn = () =>
        phone.app.getLoadedMessages().filter((shown) => isStored(shown) && isOwn(shown) && hasWords(shown));
      // Gives the person's own messages up to half a second to be stored; after that the step is
      // skipped.
      for (const end = Date.now() + 500; findOwn().length === 0 && Date.now() < end; ) await pause(20);
      const own = findOwn();
      const message = random.pick(own);
      if (!message) return;
      const content = `${message.optimisticId}, or rather ${random.between(1, 1000)}`;
      const correction = records.choose(phone, toCorrection(message.id), content);
      // Until the edit resolves, the correction is noted but not settled. The step itself doesn't
      // wait for it.
      phone.app.edit(message, [{ type: 'text', content }]).then(() => {
        correction.isSettled = true;
      });
    },
    remove() {
      const message = pickMessage(
        (shown) => isOwn(shown) && !shown.deletedAt && !records.forwardedIds.has(shown.optimisticId ?? shown.id),
      );
      // Finds the note of a message that came through `send`. A document without one was filed
      // into a folder, and is left alone.
      const dropped = written.find(({ id }) => id === message?.optimisticId);
      // What was put into a folder stays.
      if (!message || (message.type === 'document' && !dropped)) return;
      // Only a message that isn't stored yet is dropped, meaning it may never arrive. A stored one
      // is removed in the ordinary way.
      if (dropped && !isStored(message)) dropped.isDropped = true;
      records.removedIds.add(message.optimisticId ?? message.id);
      phone.app.remove(message);
    },
    // Less than nothing leads towards the newest message, more towards the first.
    readOn: () => phone.app.drag(-random.between(1, 20)),
    readBack: () => phone.app.drag(random.between(1, 20)),
    showNewest: () => phone.app.showNewest(),
    mute: () =>
      choose('notificationSource', false, random.pick(['all', 'only_mentions', 'inherit'] as const), phone.app.mute),
    pin: () => choose('pinned', false, random.pick([true, false]), phone.app.pin),
    archive() {
      if (!phone.app.getCard(phone.app.getRoomId() ?? '')) return;
      // Takes the pin away.
      records.doubtChoices((_phone, name) => name.startsWith('pinned'));
      phone.app.archive(random.pick([true, false]));
    },
    changeEmoji: () => choose('emoji', true, random.pick(['🚀', '🍕', '🏗']), phone.app.changeEmoji),
    async openRoom() {
      phone.app.openRoom(random.pick(roomIds));
      await findDraft();
    },
    async leaveRoom() {
      const roomId = phone.app.getRoomId();
      phone.app.openRoom(undefined);
      await pause(random.between(0, 300));
      phone.app.openRoom(roomId);
      // Coming back to the same room has to bring back the same draft.
      await findDraft();
    },
    async putAway() {
      phone.app.putAway(true);
      await pause(random.between(0, 300));
      phone.app.putAway(false);
    },
    signOut() {
      // Only choices made on this phone are put in doubt, and not its corrections. The main loop
      // signs somebody in again before its next step.
      records.doubtChoices((chosenOn, name) => chosenOn === phone && !isCorrection(name));
      phone.app.signOut();
    },
    loseNetwork() {
      isOffline = true;
      network.cut();
    },
    fallSilent() {
      isOffline = true;
      network.fallSilent();
    },
    findNetwork() {
      // Restores only what a step has taken away, so calling it while online changes nothing.
      if (isOffline) network.restore();
      isOffline = false;
    },
    breakConnections() {
      network.cut();
      // Connections break even during an outage, but the network comes back at once only if it was
      // there before.
      if (!isOffline) network.restore();
    },
    loseAnswer: () => network.loseNextAnswer(random.pick(calls)),
    meetOutage: () => network.answerForNext(random.pick(calls)),
    // 0 is listed twice, to make a network without delay the likeliest pick.
    changeSpeed: () => network.delay(random.pick([0, 0, 20, 200, 1000])),
    setClock() {
      phone.clock.errorMs = random.pick(CLOCK_ERRORS_MS);
    },
    // Wrapped so that it's called without a link, unlike the restarts in `followLink`.
    restartApp: () => restartApp(),
    followLink,
    restartBackEnd: () => world.restartBackEnd(),
  };

  await phone.app.untilRestored();
  phone.app.openRoom(roomIds[0]);
  while (!world.isOver()) {
    if (!phone.app.getUserId()) {
      // Signing in needs the network, so an outage ends here first.
      take.findNetwork();
      // The owner is listed twice on top of the people with tokens. With three of those, the owner
      // among them, that makes three places out of five.
      const userId = random.pick([ownerId, ownerId, ...Object.keys(tokens)]);
      log.info('step: sign in', userId);
      // A failed attempt is only logged. The round goes on with nobody signed in, which the steps
      // have to bear, and the next round tries again.
      await phone.app.signIn(tokens[userId] ?? '').catch(log.info);
      await findDraft();
    }
    const step = pickStep();
    log.info(new Date().toISOString(), 'step:', step);
    await take[step]();
    // Runs after each step, also while messages from earlier steps are still on their way; those
    // are passed over until they're stored.
    checkReceipts(phone, records);
    await pause(random.between(0, LONGEST_PAUSE_MS));
  }
  // Leaves the phone online, without delay, with the right time and in use again, so that what is
  // still waiting can get through after the last step.
  network.restore();
  network.delay(0);
  phone.clock.errorMs = 0;
  phone.app.putAway(false);
}
