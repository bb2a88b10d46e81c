/*
 * Changes what a room is like for one user: read or unread, its notifications, and whether it's
 * archived. Each saga gathers the value before and after, the call to the back end, a way to read
 * news from incoming cards and an action that shows a value, and leaves the rest to
 * `requestChange`. Keys are made of the kind of change and the room id, so different kinds in one
 * room keep different keys.
 */
import { select } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { untilReached } from '../../../backend/untilReached';
import { i18n } from '../../../localisation';
import { BatchActions } from '../../../runtime/batching';
import { describeFailure } from '../../apiCalls/failures';
import { requestChange } from '../../apiCalls/requestChange';
import { selectRoomCard } from '../../roomCard/selectors';
import {
  type markRoomRead,
  markRoomReadFailure,
  type markRoomUnread,
  markRoomUnreadFailure,
  type RoomActions,
  RoomArchiveStateActions,
  RoomStateActions,
  setRoom,
} from '../actions';
import { selectRoomNotificationFilter } from '../roomOrCardSelectors';
import { selectRoomUserHistory } from '../selectors';
import { fromCard, fromCardUntilMessage } from './fromCard';
import { tellRoomFailure } from './tellRoomFailure';

/** What a room is like for the signed-in user alone. */

/** A room is unread for what has been written there, or because the user has marked it so. */
type Reading = { unread: boolean; isMarked: boolean };

/**
 * The card is selected before the request starts, because its last message is the baseline for
 * news: a later card counts only while it has the same last message. A card doesn't tell a mark
 * from unread messages, so its `unread` stands for both.
 */
function* requestReading(roomId: string, value: Reading, before: Reading, request: () => Promise<unknown>) {
  const roomCard = yield* select(selectRoomCard(roomId));
  yield* requestChange<Reading>({
    key: `unread ${roomId}`,
    value,
    before,
    request,
    readNews: fromCardUntilMessage(roomCard, roomId, ({ unread }) => ({ unread, isMarked: unread })),
    // The two failure actions take any value as `oldValue`, so they can show any reading. For a
    // room with new messages but no mark, the first gets false and the second true. The batch
    // keeps the two flags together.
    show: ({ unread, isMarked }) =>
      BatchActions({
        actions: [
          markRoomUnreadFailure({ roomId, oldValue: isMarked }),
          markRoomReadFailure({ roomId, oldValue: unread }),
        ],
      }),
    tellFailure: (error) => tellRoomFailure(error, i18n.t('errorServer')),
  });
}

/**
 * The action brings only one earlier value, which is used for both flags.
 */
export function* markRoomUnreadSaga({ payload: { roomId, currentValue } }: ReturnType<typeof markRoomUnread>) {
  const before = { unread: currentValue, isMarked: currentValue };
  yield* requestReading(roomId, { unread: true, isMarked: true }, before, () => Api.markRoomAsUnread({ roomId }));
}

export function* markRoomReadSaga({ payload: { roomId, currentValue } }: ReturnType<typeof markRoomRead>) {
  // Reading is acknowledged up to a certain message, the last one on the card. Without a card or a
  // message there is nothing to name, and no request is made.
  const messageId = (yield* select(selectRoomCard(roomId)))?.lastMessageInfo?.id;
  if (!messageId) return;
  // The action tells only whether the room was unread. Whether the user had marked it comes from
  // their own view, and counts as no when there is none.
  const isMarked = (yield* select(selectRoomUserHistory(roomId)))?.isMarkedUnread ?? false;
  yield* requestReading(roomId, { unread: false, isMarked: false }, { unread: currentValue, isMarked }, () =>
    Api.acknowledgeReading({ roomId, messageId }),
  );
}

/**
 * A missing filter counts as 'inherit', both in the value before and in news from cards, so the
 * two can be compared.
 */
export function* changeNotificationFilter(action: ReturnType<typeof RoomActions.changeNotificationFilter>) {
  const { payload } = action;
  const { roomId } = payload;
  const before = yield* select(selectRoomNotificationFilter(roomId));
  yield* requestChange({
    key: `notifications ${roomId}`,
    value: payload.notificationFilter,
    before: before ?? 'inherit',
    request: () => Api.changeRoomNotificationFilter(payload),
    readNews: fromCard(roomId, ({ notificationSource }) => notificationSource ?? 'inherit'),
    // Whoever opens the room before there is a network gets their own view of it as it was.
    isCoveredBy: (action) => setRoom.match(action) && action.payload.room.id === roomId,
    show: (notificationFilter) => RoomStateActions.setNotificationFilter({ roomId, notificationFilter }),
    tellFailure: (error) => tellRoomFailure(error, i18n.t('serverError')),
    // Whoever wants a quiet night puts the phone away.
    ask: untilReached,
    repeat: action,
  });
}

/**
 * Archiving for oneself and for all share one key and one way of showing; `isForAll` only picks
 * the call.
 */
export function* changeArchivedSaga({ payload }: ReturnType<typeof RoomActions.changeArchived>) {
  const { roomId, isArchived, isForAll } = payload;
  const { setArchived, setUnarchived } = RoomArchiveStateActions;
  const show = (value: boolean) => (value ? setArchived : setUnarchived)({ roomId });
  const roomCard = yield* select(selectRoomCard(roomId));
  // The value before is taken to be the opposite of the one asked for, not read from the store, so
  // callers should dispatch this only for a real switch.
  yield* requestChange({
    key: `archived ${roomId}`,
    value: isArchived,
    before: !isArchived,
    request: () =>
      isForAll ? Api.archiveRoom({ roomId, isArchivedForAll: isArchived }) : Api.setArchive({ roomId, isArchived }),
    readNews: fromCardUntilMessage(roomCard, roomId, ({ archived }) => archived),
    show,
    tellFailure: (error) => tellRoomFailure(error, describeFailure(i18n.t, error)),
  });
}
