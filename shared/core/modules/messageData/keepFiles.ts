/*
 * Chooses the unread photos and voice messages of a conversation and fetches them before anyone
 * opens it. findUnreadFiles makes addresses of the messages, and keepFilesSaga takes these from a
 * channel, one at a time. What is interrupted or fails goes back into that channel, and a pause
 * after each attempt leaves the network to others.
 */
import { documentDatabase } from 'platform/documents';
import { images } from 'platform/images';
import type { Channel } from 'redux-saga';
import { call, delay, put, race, take } from 'typed-redux-saga';
import type { Message } from '../../domain/message';
import type { UserRoom } from '../../domain/room';
import { fileAllocator } from '../../files';
import { copyInConversation, getCopyAddress } from '../../files/imageProxy';
import { waitFor } from '../../runtime/sagaHelpers';
import { MessageHelper } from '../message/messageHelper';
import { type Messages, sortMessages } from '../message/order';
import { MessageDataActions } from './actions';
import { isNetworkFree, leaveNetworkFree, SLOW_MS } from './fetchingAhead';

/** Of one conversation. It opens at the oldest, and until then no others cost anything. */
const MOST_FILES = 20;
/** The network may have gone, or the file. */
const MOST_FAILURES = 3;

/**
 * The failures travel with the file, as the saga keeps no count of its own.
 */
export type FoundFile = { readonly address: string; readonly failures: number; readonly isVoice?: true };

export const isSeenOrHeard = (message: Message) => MessageHelper.isImage(message) || MessageHelper.isAudio(message);

/** What the user has neither seen nor heard: of photos, the small copies for which the conversation will ask. */
export const findUnreadFiles = (messages: Messages, userRoom: UserRoom | undefined): FoundFile[] =>
  sortMessages(messages)
    .filter(isSeenOrHeard)
    .filter(({ createdAt, deletedAt }) => !deletedAt && !(userRoom && createdAt <= userRoom.lastReadMessageCreatedAt))
    .flatMap(({ attachment }): FoundFile[] => {
      if (!attachment) return [];
      const { downloadUrl } = attachment.original;
      if (attachment.type === 'audio') return [{ address: downloadUrl, failures: 0, isVoice: true }];
      const coords = attachment.geolocation?.coords;
      const address = getCopyAddress(downloadUrl, { ...copyInConversation, geolocation: coords });
      // An unchanged address means that there is no small copy, and the original would be fetched
      // instead.
      return address === downloadUrl ? [] : [{ address, failures: 0 }];
    })
    .slice(0, MOST_FILES);

function* keepFile({ address, isVoice }: FoundFile) {
  const end = new AbortController();
  try {
    if (isVoice) yield* call([fileAllocator, 'temporaryIfNeeded'], address);
    else yield* call([images, 'fetchAhead'], address, end.signal);
    return true;
  } catch (error) {
    console.warn('Cannot keep an unread file', error);
    return false;
  } finally {
    // Also runs when the race below cancels this saga, which the catch doesn't see. It is what
    // stops a photo still under way.
    end.abort();
  }
}

/** Brings them onto the device one by one, after the words for which somebody else asks. */
export function* keepFilesSaga(found: Channel<FoundFile>) {
  const kept = new Set<string>();
  for (;;) {
    const file = yield* take(found);
    const { address, failures } = file;
    if (kept.has(address)) continue;
    // After waiting for the database the network may no longer be free, so when the answer is
    // false both are asked again.
    do yield* waitFor(isNetworkFree);
    while (!(yield* call([documentDatabase, 'untilOthersAreAnswered'])));
    const startedAt = performance.now();
    const { isKept } = yield* race({
      isKept: call(keepFile, file),
      isSlow: delay(SLOW_MS),
      isOpening: take(MessageDataActions.subscribe),
    });
    // Undefined means that slowness or an opened conversation won the race, which doesn't count as
    // a failure. False does: a file is put back after its first three failures and dropped at the
    // fourth.
    if (isKept) kept.add(address);
    else if (isKept === undefined) yield* put(found, file);
    else if (failures < MOST_FAILURES) yield* put(found, { ...file, failures: failures + 1 });
    // A file that took 2 s is followed by a pause of 6 s, any other outcome by 30 s.
    yield* leaveNetworkFree(startedAt, Boolean(isKept));
  }
}
