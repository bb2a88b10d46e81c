import { put, select } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { toRawProperties } from '../../../backend/normalisers/records';
import type { ModularRecordProperties, ModularRecordProperty } from '../../../domain/record/types';
import { ZSchemaUtils } from '../../../domain/schema';
import { ZSchemaRemarkableColumns } from '../../../domain/schema/columnTypes';
import { i18n } from '../../../localisation';
import { showError, showSuccess } from '../../alert/actions';
import { selectRoomSchema } from '../../schema/selectors';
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
import { requestChange } from './request';

/** What a room is like for everybody in it. */

export function* updateRoomVisibilitySaga({ payload, meta }: ReturnType<typeof updateRoomVisibility>) {
  const { roomId, visibility } = payload;
  const isDone = yield* requestChange(roomId, {
    part: 'visibility',
    request: () => Api.toggleRoomVisibility({ roomId, visibility }),
    isShown: (roomCard) => roomCard.visibility === visibility,
    takeBack: () => (meta.previous ? [updateRoomVisibilityFailure({ roomId, visibility: meta.previous })] : []),
  });
  if (!isDone) return;
  const title = i18n.t(visibility === 'private' ? 'makePrivateSuccess' : 'makePublicSuccess');
  yield* put(showSuccess({ title }));
}

/** The values before an edit, and of them no more than it has changed: the others may have changed since. */
const toRollback = (previous: ModularRecordProperties, update: ModularRecordProperties): ModularRecordProperties =>
  Object.fromEntries(
    Object.entries(update).map(([key, { columnType }]) => [key, previous[key] ?? { columnType, value: undefined }]),
  );

const hasSameValue = (one?: ModularRecordProperty, other?: ModularRecordProperty): boolean =>
  JSON.stringify(one?.value ?? null) === JSON.stringify(other?.value ?? null);

export function* updateRoomSaga({ payload, meta }: ReturnType<typeof updateRoomRecord>) {
  const { roomId, update } = payload;
  if (update[ZSchemaRemarkableColumns.ROOM_TITLE]?.value === '') {
    const title = i18n.t('ticketTitleChangeError');
    yield* put(showError({ title, message: i18n.t('ticketTitleChangeEmptyError') }));
    return;
  }
  yield* requestChange(roomId, {
    part: Object.keys(update).join(),
    request: () => Api.editRoomRecord({ roomId, properties: toRawProperties(update) }),
    isShown: ({ properties }) => Object.keys(update).every((key) => hasSameValue(properties[key], update[key])),
    takeBack: (error) => [
      showError({ title: i18n.t('errorServer') }),
      ...(meta.previous
        ? [updateRoomRecordFailure(error, { roomId, rollback: toRollback(meta.previous, update) })]
        : []),
    ],
  });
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
  const emoji = yield* select(selectRoomEmoji(roomId));
  yield* put(RoomStateActions.setRoomEmoji(payload));
  yield* requestChange(roomId, {
    part: 'emoji',
    request: () => Api.setRoomEmoji(payload),
    isShown: (card) => card.emoji === payload.emoji,
    takeBack: () => [
      RoomStateActions.setRoomEmoji({ roomId, emoji }),
      showError({ title: i18n.t('cannotChangeRoomEmoji') }),
    ],
  });
}
