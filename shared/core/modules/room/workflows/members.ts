import type { Action } from 'redux-saga';
import { call, put, race, select, take } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { toRawProperties } from '../../../backend/normalisers/records';
import { untilAnswered } from '../../../backend/untilAnswered';
import { untilReached } from '../../../backend/untilReached';
import { i18n } from '../../../localisation';
import { showError, showSuccess } from '../../alert/actions';
import { setLoader } from '../../loader/actions';
import { LoaderStatus } from '../../loader/types';
import { MemoryStateActions } from '../../memory/actions';
import { UserActions } from '../../user/actions';
import { selectCurrentUserId } from '../../user/selectors';
import {
  changeRoomUsersFailure,
  type changeRoomUsersRequest,
  type importRooms as importRoomsAction,
  type MemberChange,
  RoomStateActions,
  setRoom,
  setRoomMembers,
} from '../actions';
import { selectRoomMemberIds } from '../selectors';
import { joinPendingMembers } from './pendingMembers';
import { tellRoomFailure } from './tellRoomFailure';

const isNewsOf = (roomId: string) => (action: Action) =>
  (setRoom.match(action) && action.payload.room.id === roomId) ||
  (setRoomMembers.match(action) && action.payload.roomId === roomId);

/** Others may change the room too, before the back end has answered. What comes until then doesn't know of the change. */
function* keepShowing(change: MemberChange, noteMembers: (memberIds: readonly string[]) => void) {
  for (;;) {
    const news: Action = yield* take(isNewsOf(change.roomId));
    if (setRoom.match(news)) noteMembers(Object.keys(news.payload.room.members));
    yield* put(RoomStateActions.updateRoomMembers(change));
  }
}

/** Whole workspaces join at once, but no call may name more people than that. */
const MOST_PER_CALL = 1_000;

/**
 * Whoever has chosen their colleagues for a new room has moved on when the network goes: they join once it's back. That
 * somebody is still there, whom one has removed, one has to hear soon.
 */
async function sendMemberChange({ roomId, addedUserIds, removedUserIds }: MemberChange): Promise<void> {
  const ask = removedUserIds?.length ? untilAnswered : untilReached;
  const count = Math.max(addedUserIds?.length ?? 0, removedUserIds?.length ?? 0);
  for (let from = 0; from === 0 || from < count; from += MOST_PER_CALL) {
    const part = (userIds?: readonly string[]) => userIds?.slice(from, from + MOST_PER_CALL);
    const change = { roomId, addedUserIds: part(addedUserIds), removedUserIds: part(removedUserIds) };
    await ask(() => Api.changeRoomUsers(change));
  }
}

export function* changeRoomUsers({ payload, meta }: ReturnType<typeof changeRoomUsersRequest>) {
  const { roomId, addedUserIds = [], removedUserIds = [] } = payload;
  const userId = yield* select(selectCurrentUserId);
  const pending = joinPendingMembers(payload, yield* select(selectRoomMemberIds(roomId)));
  const joining = userId && { userId, roomId, userIds: addedUserIds };
  // The app may end before there is a network. Only who joins is waited for that long.
  if (joining && removedUserIds.length === 0) yield* put(MemoryStateActions.keepNewMembers(joining));
  // Whoever was chosen by mistake doesn't join after the next start.
  else if (userId) yield* put(MemoryStateActions.forgetNewMembers({ userId, roomId, userIds: removedUserIds }));
  try {
    if (!userId) throw new Error('no currentUserId');
    yield* put(RoomStateActions.updateRoomMembers(payload));
    const { isSignedOut } = yield* race({
      isSent: call(function* () {
        yield* call(() => pending.turn);
        yield* call(sendMemberChange, payload);
      }),
      // The next user has chosen nobody.
      isSignedOut: take(UserActions.userDisconnectedFromFirebase),
      news: call(keepShowing, payload, pending.noteMembers),
    });
    if (isSignedOut) {
      pending.leave(false);
      return;
    }
  } catch (error) {
    console.error('changeRoomUsers', error);
    if (joining) yield* put(MemoryStateActions.forgetNewMembers(joining));
    yield* put(RoomStateActions.updateRoomMembers(pending.leave(false)));
    const text = 'Error adding users to the room';
    const isAdding = addedUserIds.length > 0;
    yield* put(isAdding ? showError({ title: text, message: text }) : tellRoomFailure(error, i18n.t('serverError')));
    yield* put(changeRoomUsersFailure(error, meta));
    return;
  }
  pending.leave(true);
  if (joining) yield* put(MemoryStateActions.forgetNewMembers(joining));
  if (addedUserIds.includes(userId)) yield* put(RoomStateActions.roomJoined({ roomId }));
  if (removedUserIds.includes(userId)) yield* put(RoomStateActions.roomLeft({ roomId }));
}

export function* importRooms({ payload: { poolId, rooms }, meta: { loader } }: ReturnType<typeof importRoomsAction>) {
  try {
    yield* call(Api.importRoomFromRecords, {
      poolId,
      rooms: rooms.map(({ record, memberIds }) => ({
        record: toRawProperties(record.properties),
        members: memberIds,
      })),
    });
  } catch (error) {
    console.error('importRooms', error);
    yield* put(setLoader({ ...loader, status: LoaderStatus.FAILURE, error }));
    yield* put(showError({ title: i18n.t('importRoomsFailure', { error: (error as Error).message }) }));
    return;
  }
  yield* put(setLoader({ ...loader, status: LoaderStatus.SUCCESS }));
  yield* put(showSuccess({ title: i18n.t('importRoomsSuccess') }));
}
