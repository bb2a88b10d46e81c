import { call, delay, put, select } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { untilReached } from '../../../backend/untilReached';
import { i18n } from '../../../localisation';
import { showError } from '../../alert/actions';
import { requestChange } from '../../apiCalls/requestChange';
import { RoomCardStateActions } from '../../roomCard/actions';
import { firestoreReadRoomMemberCard } from '../../roomCard/queries';
import { selectPinnedRoomsAmount, selectRoomCard } from '../../roomCard/selectors';
import type { MemberRoomCard, RoomCardSlice } from '../../roomCard/types';
import { isMemberCard } from '../../roomCard/utils';
import type { RoomActions } from '../actions';
import { fromCard } from './fromCard';
import { tellRoomFailure } from './tellRoomFailure';

const MAXIMUM_PINNED_ROOMS = 3;

/** By then the lists have told of a new pin. */
const HEARD_AFTER_MS = 1000;

/** A pin is known by its time. Without one, the room isn't pinned. */
type Pin = Date | undefined;

/**
 * Unpinned on another device at once, the room has never been among the pinned ones for whoever listens to them: no list
 * comes, and it would stay pinned on the screen.
 */
function* checkPin({ roomId, poolId, userId }: MemberRoomCard, pinnedAt: Date) {
  // A list that has the pin brings the back end's own time of it.
  const isUnheardOf = (state: RoomCardSlice) => {
    const roomCard = selectRoomCard(roomId)(state);
    return isMemberCard(roomCard) && roomCard.pinnedAt === pinnedAt;
  };
  yield* delay(HEARD_AFTER_MS);
  if (!(yield* select(isUnheardOf))) return;
  try {
    const document = yield* call(firestoreReadRoomMemberCard, userId, roomId);
    if (document?.pinned || !(yield* select(isUnheardOf))) return;
  } catch (error) {
    console.warn('Cannot check a pin', error);
    return;
  }
  yield* put(RoomCardStateActions.setUnpinned({ poolId, roomId }));
}

/** The old pin of a room that is gone would bring it back into the list. */
function* forgetLostRoom({ roomId, userId }: MemberRoomCard) {
  try {
    const document = yield* call(firestoreReadRoomMemberCard, userId, roomId);
    if (!document) yield* put(RoomCardStateActions.deleteRoomCard({ roomId }));
  } catch (error) {
    console.warn('Cannot tell whether a room is gone', error);
  }
}

function* changePin(roomCard: MemberRoomCard, pinnedAt: Pin) {
  const { roomId, poolId, pinnedAt: before } = roomCard;
  const { setPinned, setUnpinned, setPinnedRoomCards, setFromSubscription } = RoomCardStateActions;
  const show = (at: Pin) => (at ? setPinned({ poolId, roomId, at }) : setUnpinned({ poolId, roomId }));
  const readCard = fromCard<Pin>(roomId, (roomCard) => roomCard.pinnedAt);
  const outcome = yield* requestChange<Pin>({
    key: `pin ${roomId}`,
    value: pinnedAt,
    before,
    request: () => (pinnedAt ? Api.pinRoom({ roomId, poolId }) : Api.unpinRoom({ roomId, poolId })),
    readNews(action) {
      // Of all pinned rooms one also learns which are not.
      const isListOfAll = setPinnedRoomCards.match(action) && action.payload.poolId === poolId;
      return readCard(action) ?? (isListOfAll ? { value: undefined } : undefined);
    },
    // The lists of the other rooms come without this one for as long as the back end has it among the pinned ones.
    isCoveredBy: (action) => !pinnedAt && setFromSubscription.match(action),
    show,
    tellFailure: (error) => tellRoomFailure(error, i18n.t('internalError')),
    // The back end goes by its own clock.
    isSame: (one, other) => Boolean(one) === Boolean(other),
    ask: untilReached,
  });
  if (outcome === 'done' && pinnedAt) yield* checkPin(roomCard, pinnedAt);
  if (outcome === 'failed') yield* forgetLostRoom(roomCard);
}

export function* pinRoomSaga({ payload: { roomId } }: ReturnType<typeof RoomActions.pin>) {
  const roomCard = yield* select(selectRoomCard(roomId));
  if (!isMemberCard(roomCard) || roomCard.pinned) return;
  if ((yield* select(selectPinnedRoomsAmount(roomCard.poolId))) >= MAXIMUM_PINNED_ROOMS) {
    yield* put(showError({ title: i18n.t('roomPinning.tooManyPinnedRooms') }));
    return;
  }
  yield* changePin(roomCard, new Date());
}

export function* unpinRoomSaga({ payload: { roomId } }: ReturnType<typeof RoomActions.unpin>) {
  const roomCard = yield* select(selectRoomCard(roomId));
  if (!isMemberCard(roomCard) || !roomCard.pinned) return;
  yield* changePin({ ...roomCard, pinnedAt: roomCard.pinnedAt ?? new Date() }, undefined);
}
