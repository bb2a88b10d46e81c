import { documentDatabase } from 'platform/documents';
import { images } from 'platform/images';
import type { Channel } from 'redux-saga';
import { call, delay, put, race, take } from 'typed-redux-saga';
import type { UserRoom } from '../../domain/room';
import { copyInConversation, getCopyAddress } from '../../files/imageProxy';
import { waitFor } from '../../runtime/sagaHelpers';
import { MessageHelper } from '../message/messageHelper';
import { type Messages, sortMessages } from '../message/order';
import { MessageDataActions } from './actions';
import { isNetworkFree, leaveNetworkFree, SLOW_MS } from './fetchingAhead';

/** Of one conversation. It opens at the oldest, and until then no others cost anything. */
const MOST_PHOTOS = 20;
/** The network may have gone, or the photo. */
const MOST_FAILURES = 3;

export type FoundPhoto = { readonly address: string; readonly failures: number };

/** Of the photos that the user hasn't seen, the small copies for which the conversation will ask. */
export const findUnreadPhotos = (messages: Messages, userRoom: UserRoom | undefined): FoundPhoto[] =>
  sortMessages(messages)
    .filter(MessageHelper.isImage)
    .filter(({ createdAt, deletedAt }) => !deletedAt && !(userRoom && createdAt <= userRoom.lastReadMessageCreatedAt))
    .flatMap(({ attachment }) => {
      if (!attachment) return [];
      const { original, geolocation } = attachment;
      const address = getCopyAddress(original.downloadUrl, { ...copyInConversation, geolocation: geolocation?.coords });
      return address === original.downloadUrl ? [] : [{ address, failures: 0 }];
    })
    .slice(0, MOST_PHOTOS);

function* keepPhoto(address: string) {
  const end = new AbortController();
  try {
    yield* call([images, 'fetchAhead'], address, end.signal);
    return true;
  } catch (error) {
    console.warn('Cannot keep an unread photo', error);
    return false;
  } finally {
    end.abort();
  }
}

/** Brings them onto the device one by one, after the words for which somebody else asks. */
export function* keepPhotosSaga(found: Channel<FoundPhoto>) {
  const kept = new Set<string>();
  for (;;) {
    const { address, failures } = yield* take(found);
    if (kept.has(address)) continue;
    do yield* waitFor(isNetworkFree);
    while (!(yield* call([documentDatabase, 'untilOthersAreAnswered'])));
    const startedAt = performance.now();
    const { isKept } = yield* race({
      isKept: call(keepPhoto, address),
      isSlow: delay(SLOW_MS),
      isOpening: take(MessageDataActions.subscribe),
    });
    if (isKept) kept.add(address);
    else if (isKept === undefined) yield* put(found, { address, failures });
    else if (failures < MOST_FAILURES) yield* put(found, { address, failures: failures + 1 });
    yield* leaveNetworkFree(startedAt, Boolean(isKept));
  }
}
