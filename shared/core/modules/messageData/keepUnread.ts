import { createSelector } from '@reduxjs/toolkit';
import { documentDatabase } from 'platform/documents';
import { storage } from 'platform/storage';
import { buffers, channel, type Task } from 'redux-saga';
import { call, cancel, delay, fork, put, race, select, take } from 'typed-redux-saga';
import { Firestore } from '../../backend/documents';
import type { Message } from '../../domain/message';
import { waitFor } from '../../runtime/sagaHelpers';
import type { AppSlice } from '../app/types';
import { getRecordIds } from '../message/groupSimilarLogs';
import { MessageHelper } from '../message/messageHelper';
import { type Messages, sortMessages } from '../message/order';
import { findEndOfRun, KEPT_COUNT, noteWhole, splitIntoRuns } from '../messageWindow/keptOrder';
import { MessageLoader } from '../messageWindow/messageLoader';
import { ModularFolderActions } from '../modularFolder/actions';
import { selectAllRoomCards } from '../roomCard/selectors';
import type { MemberRoomCard, RoomCardSlice, RoomCards } from '../roomCard/types';
import { isMemberCard } from '../roomCard/utils';
import { UserActions } from '../user/actions';
import { selectCurrentUserId } from '../user/selectors';
import { fetchAnsweredMessages } from './fetchAnsweredMessages';
import { isNetworkFree, leaveNetworkFree, SLOW_MS } from './fetchingAhead';
import { type FoundFile, findUnreadFiles, isSeenOrHeard, keepFilesSaga } from './keepFiles';

const { PAGE_SIZE } = MessageLoader;

/** Nobody reads more of them in one basement. */
const MOST_ROOMS = 10;
/** Of one conversation, besides the newest. Some that were read before stay in sight above them. */
const MOST_UNREAD = KEPT_COUNT - 2 * PAGE_SIZE;
/** Of one conversation, the last that it tells of. */
const MOST_RECORDS = 10;
/** Messages often come in a row. */
const QUIET_MS = 1000;
/** Where people write all the time, each fetch would cost battery for a message or two. */
const LOUD_MS = 5000;

/** Noted from the first question until all answers have come: the newest message alone doesn't tell that all is there. */
const toBegunKey = (roomId: string) => `unreadBegun:${roomId}`;

/** The device keeps whatever it reads. These are found again as one piece, though they may have come in several. */
async function keep(userId: string, roomId: string, messages: Messages): Promise<void> {
  noteWhole(roomId, messages);
  await fetchAnsweredMessages(userId, roomId, Object.values(messages), false);
}

/** The last message that the device has of those that follow this one without a gap. */
async function findKeptEnd(userId: string, roomId: string, messageId: string): Promise<string | undefined> {
  const endId = await findEndOfRun(roomId, messageId);
  // The order outlives a sign-out, the messages don't.
  const kept = endId === undefined ? undefined : await Firestore.fetchMessage(endId, userId, 'cache');
  return kept?.snapshot.id;
}

/** The message and those that follow it on the device without a gap. Nothing where the device hasn't got it. */
async function findKeptFrom(userId: string, roomId: string, messageId: string): Promise<readonly Message[]> {
  const { messages } = await Firestore.fetchKeptMessages(roomId, KEPT_COUNT, userId);
  for (const run of await splitIntoRuns(roomId, sortMessages(messages))) {
    const start = run.findIndex(({ id }) => id === messageId);
    if (start >= 0) return run.slice(start);
  }
  return [];
}

/**
 * What follows the message, or the last of those after it that the device has already: up to the newest ones, though a
 * whole shift may have written since, or as far as somebody can read it without network.
 */
async function keepOnFrom(
  userId: string,
  roomId: string,
  place: { id: string; createdAt: Date },
  newest: Messages,
): Promise<Messages> {
  const kept = await findKeptFrom(userId, roomId, place.id);
  const end = kept.at(-1) ?? place;
  if (end.id in newest || kept.length > MOST_UNREAD) return {};
  // Whoever has only just joined hasn't read the message at which they begin: no time is known then.
  const known = end.createdAt.getTime() ? end : undefined;
  const found = await MessageLoader.fetchMessagesAround(roomId, end.id, PAGE_SIZE, userId, known);
  if (!found) return {};
  const messages = { ...found.before, ...found.after, [end.id]: found.item };
  await keep(userId, roomId, messages);
  let last = sortMessages(found.after).at(-1);
  for (let count = kept.length + PAGE_SIZE; last && !(last.id in newest) && count < MOST_UNREAD; count += PAGE_SIZE) {
    const { messages: next } = await MessageLoader.fetchAfter(roomId, last, PAGE_SIZE, userId);
    await keep(userId, roomId, { ...next, [last.id]: last });
    Object.assign(messages, next);
    last = sortMessages(next).at(-1);
  }
  return messages;
}

/** What the messages show, and where they lead. */
type Found = { readonly files: readonly FoundFile[]; readonly recordIds: readonly string[] };

const findRecords = (messages: Messages): string[] => {
  const logs = sortMessages(messages).filter(MessageHelper.isLog);
  return [...new Set(logs.flatMap(({ event }) => getRecordIds(event)))].slice(-MOST_RECORDS);
};

/**
 * Brings what is unread onto the device, from where the room opens. Mostly that is among the newest messages. They are
 * asked for in the same way each time, so that the database needn't look through all others that it has kept.
 */
async function keepUnread(userId: string, roomId: string, newestId: string, hasChanged: boolean): Promise<Found> {
  const begunKey = toBegunKey(roomId);
  const hasBrokenOff = (await storage.getItem(begunKey)) !== undefined;
  if (!hasChanged && !hasBrokenOff && (await findKeptEnd(userId, roomId, newestId)) === newestId) {
    const { messages } = await Firestore.fetchKeptMessages(roomId, PAGE_SIZE, userId);
    const hasFiles = Object.values(messages).some(isSeenOrHeard);
    const files = hasFiles ? findUnreadFiles(messages, await Firestore.fetchUserRoom(userId, roomId)) : [];
    return { files, recordIds: findRecords(messages) };
  }
  // A full device goes on in memory.
  await storage.setItem(begunKey, true).catch(console.warn);
  const [userRoom, newest] = await Promise.all([
    Firestore.fetchUserRoom(userId, roomId),
    MessageLoader.fetchRoomLastMessages(roomId, PAGE_SIZE, userId),
    // Without it, the room wouldn't open.
    Firestore.getRooms([roomId]),
  ]);
  const readId = userRoom?.lastReadMessageId;
  let older: Messages = {};
  if (userRoom && readId !== undefined && !newest.end && !(readId in newest.messages)) {
    const place = { id: readId, createdAt: userRoom.lastReadMessageCreatedAt };
    older = await keepOnFrom(userId, roomId, place, newest.messages);
  }
  await keep(userId, roomId, newest.messages);
  await storage.removeItem(begunKey);
  const messages = { ...older, ...newest.messages };
  return { files: findUnreadFiles(messages, userRoom), recordIds: findRecords(messages) };
}

/**
 * As the home list has them, but for those of which the user only wants to hear when they are mentioned. After them come
 * those where the user wrote last: what left while another screen was open hasn't been shown yet.
 */
function findUnread(roomCards: RoomCards): readonly MemberRoomCard[] {
  const rankOf = ({ notificationSource, pinned, unread }: MemberRoomCard) => {
    if (!unread) return 3;
    return notificationSource === 'only_mentions' ? 2 : Number(!pinned);
  };
  return Object.values(roomCards)
    .filter(isMemberCard)
    .filter(
      ({ archived, lastMessageInfo, unread, userId }) => !archived && (unread || lastMessageInfo?.senderId === userId),
    )
    .sort((one, other) => rankOf(one) - rankOf(other) || other.lastEventAt.getTime() - one.lastEventAt.getTime())
    .slice(0, MOST_ROOMS);
}
const selectUnread = createSelector([selectAllRoomCards], findUnread);

/** Its author may correct the newest message, or take it back. A record that is made after it only changes the time. */
const describeNewest = ({ lastEventAt, lastMessageInfo }: MemberRoomCard) =>
  lastMessageInfo && `${lastMessageInfo.id} ${lastEventAt.getTime()} ${lastMessageInfo.text}`;

/** People go on filling them in. */
function* keepRecordsSaga(records: { roomId: string; ids: readonly string[] }) {
  yield* put(ModularFolderActions.keepAtHand(records));
  try {
    yield* take(UserActions.userDisconnectedFromFirebase);
  } finally {
    yield* put(ModularFolderActions.stopKeepingAtHand(records));
  }
}

function* followUnreadSaga(userId: string) {
  const files = channel<FoundFile>(buffers.expanding());
  yield* fork(keepFilesSaga, files);
  /** By room id: when it was its turn, and the newest message that was kept then. */
  const turns = new Map<string, { readonly at: number; readonly kept: string | undefined }>();
  /** By room id: what keeps the records that it tells of. */
  const recordTasks = new Map<string, Task>();
  const findTime = ({ roomId }: MemberRoomCard) => turns.get(roomId)?.at ?? -LOUD_MS;
  /** One that is loud, or that can't be read, comes after all others. */
  const selectNext = (state: AppSlice & RoomCardSlice) =>
    isNetworkFree(state)
      ? selectUnread(state)
          .filter((card) => card.userId === userId && card.lastMessageInfo)
          .filter((card) => describeNewest(card) !== turns.get(card.roomId)?.kept)
          .sort((one, other) => findTime(one) - findTime(other))[0]
      : undefined;
  for (;;) {
    const next = yield* waitFor(selectNext);
    yield* delay(Math.max(QUIET_MS, findTime(next) + LOUD_MS - performance.now()));
    const isQuiet = yield* call([documentDatabase, 'untilOthersAreAnswered']);
    const card = yield* select(selectNext);
    if (!isQuiet || !card?.lastMessageInfo) continue;
    const { roomId, lastMessageInfo } = card;
    // What the user writes comes onto the device by itself where the room is open.
    const hasChanged = card.unread && turns.get(roomId)?.kept !== undefined;
    let kept: string | undefined;
    const startedAt = performance.now();
    try {
      const { found } = yield* race({
        found: call(keepUnread, userId, roomId, lastMessageInfo.id, hasChanged),
        isSlow: delay(SLOW_MS),
      });
      if (found) kept = describeNewest(card);
      for (const file of found?.files ?? []) yield* put(files, file);
      if (found?.recordIds.length) {
        const former = recordTasks.get(roomId);
        recordTasks.set(roomId, yield* fork(keepRecordsSaga, { roomId, ids: found.recordIds }));
        if (former) yield* cancel(former);
      }
    } catch (error) {
      console.warn(`Cannot keep what is unread in ${roomId}`, error);
    }
    turns.set(roomId, { at: performance.now(), kept });
    yield* leaveNetworkFree(startedAt, kept !== undefined);
  }
}

/** What the home list tells of can be read without network, also by somebody who has never opened the room. */
export function* keepUnreadSaga() {
  for (;;) {
    const userId = yield* waitFor(selectCurrentUserId);
    yield* race([call(followUnreadSaga, userId), take(UserActions.userDisconnectedFromFirebase)]);
  }
}
