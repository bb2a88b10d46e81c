import type { UnknownAction } from '@reduxjs/toolkit';
import { call, put, select } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { toRawProperties } from '../../../backend/normalisers/records';
import { untilReached } from '../../../backend/untilReached';
import type { ModularRecordProperties } from '../../../domain/record/types';
import type { RoomVisibility } from '../../../domain/room';
import { ZSchemaUtils } from '../../../domain/schema';
import { ZSchemaRemarkableColumns } from '../../../domain/schema/columnTypes';
import { i18n } from '../../../localisation';
import { BatchActions } from '../../../runtime/batching';
import { wait } from '../../../runtime/sagaHelpers';
import { showError, showSuccess } from '../../alert/actions';
import { requestChange } from '../../apiCalls/requestChange';
import { MemoryStateActions } from '../../memory/actions';
import { selectRoomSchema } from '../../schema/selectors';
import { selectCurrentUserId } from '../../user/selectors';
import {
  type RoomActions,
  RoomStateActions,
  updateRoomRecord,
  updateRoomRecordFailure,
  type updateRoomVisibility,
  updateRoomVisibilityFailure,
} from '../actions';
import { selectRoomEmoji, selectRoomOrRoomCard } from '../roomOrCardSelectors';
import { selectRoom } from '../selectors';
import { fromRoomOrCard } from './fromCard';
import { tellRoomFailure } from './tellRoomFailure';

/** What a room is like for everybody in it. */

/** Of a room that isn't open, nobody knows what it was like before. Then nothing can be taken back. */
const ifKnown = (action: UnknownAction | undefined | false) => BatchActions({ actions: action ? [action] : [] });

export function* updateRoomVisibilitySaga({ payload, meta }: ReturnType<typeof updateRoomVisibility>) {
  const { roomId } = payload;
  const outcome = yield* requestChange<RoomVisibility | undefined>({
    key: `visibility ${roomId}`,
    value: payload.visibility,
    before: meta.previous,
    request: () => Api.toggleRoomVisibility(payload),
    readNews: fromRoomOrCard(roomId, ({ visibility }) => visibility),
    show: (visibility) => ifKnown(visibility && updateRoomVisibilityFailure({ roomId, visibility })),
    // Somebody may have left the screen, sure that the room is closed to others by now.
    tellFailure: (error) => tellRoomFailure(error, i18n.t('errorServer')),
  });
  if (outcome !== 'done') return;
  const title = i18n.t(payload.visibility === 'private' ? 'makePrivateSuccess' : 'makePublicSuccess');
  yield* put(showSuccess({ title }));
}

/** Of those properties, the ones that an edit is about. The others may change meanwhile. */
const pick = (properties: ModularRecordProperties, edited: ModularRecordProperties): ModularRecordProperties =>
  Object.fromEntries(
    Object.entries(edited).map(([key, { columnType }]) => [key, properties[key] ?? { columnType, value: undefined }]),
  );

/** They also say when they were changed, and by whom. */
const haveSameValues = (one: ModularRecordProperties = {}, other: ModularRecordProperties = {}): boolean =>
  Object.keys(other).every(
    (key) => JSON.stringify(one[key]?.value ?? null) === JSON.stringify(other[key]?.value ?? null),
  );

export function* updateRoomSaga({ payload, meta }: ReturnType<typeof updateRoomRecord>) {
  const { roomId, update } = payload;
  const before = meta.previous && pick(meta.previous, update);
  const titleUpdate = update[ZSchemaRemarkableColumns.ROOM_TITLE];
  if (titleUpdate && !String(titleUpdate.value ?? '').trim()) {
    const title = i18n.t('ticketTitleChangeError');
    const refusal = showError({ title, message: i18n.t('ticketTitleChangeEmptyError') });
    yield* put(refusal);
    // The field shows the old name again only once it has seen the new one come and go.
    yield* call(wait, 0);
    if (before) yield* put(updateRoomRecordFailure(refusal, { roomId, rollback: before }));
    return;
  }
  // The app may end before there is a network.
  const userId = yield* select(selectCurrentUserId);
  if (userId) yield* put(MemoryStateActions.keepRoomEdit({ userId, roomId, update }));
  const outcome = yield* requestChange<ModularRecordProperties | undefined>({
    key: `${Object.keys(update).join()} ${roomId}`,
    value: update,
    before,
    request: () => Api.editRoomRecord({ roomId, properties: toRawProperties(update) }),
    readNews: fromRoomOrCard(roomId, ({ properties }) => pick(properties, update)),
    show: (rollback, error) => ifKnown(rollback && updateRoomRecordFailure(error, { roomId, rollback })),
    tellFailure: (error) => tellRoomFailure(error, i18n.t('errorServer')),
    isSame: haveSameValues,
    // A whole form may depend on it, which has closed by then.
    ask: untilReached,
  });
  if (outcome && userId) yield* put(MemoryStateActions.forgetRoomEdit({ userId, roomId, update }));
}

/** Puts the place where a new room was created into the column that its pool has for it. */
export function* addCreatedRoomLocationSaga({
  payload: { roomId, geolocation },
}: ReturnType<typeof RoomActions.addCreatedRoomLocation>) {
  const room = yield* select(selectRoom(roomId));
  const schema = yield* select(selectRoomSchema(room?.poolId));
  if (!room || !schema) return;
  const column = ZSchemaUtils.getFirstColumnOfType(schema, 'geolocation');
  if (!column) {
    console.warn('Schema has no geolocation column');
    return;
  }
  const update = { [column.key]: { columnType: 'geolocation', value: geolocation } } as const;
  yield* put(updateRoomRecord({ roomId, update }));
}

export function* changeRoomEmojiSaga({ payload }: ReturnType<typeof RoomActions.changeRoomEmoji>) {
  const { roomId } = payload;
  const [room, roomCard] = yield* select(selectRoomOrRoomCard(roomId));
  if (!room && !roomCard) return;
  // It may not have one yet.
  const before = yield* select(selectRoomEmoji(roomId));
  yield* requestChange({
    key: `emoji ${roomId}`,
    value: payload.emoji,
    before,
    request: () => Api.setRoomEmoji(payload),
    readNews: fromRoomOrCard(roomId, ({ emoji }) => emoji),
    show: (emoji) => RoomStateActions.setRoomEmoji({ roomId, emoji }),
    tellFailure: (error) => tellRoomFailure(error, i18n.t('cannotChangeRoomEmoji')),
  });
}
