/*
 * Turns a name, and perhaps an emoji, into a room and reports its id. `create` checks the input,
 * builds the properties, lets the room maker do the work, then tracks the event and calls
 * `onRoomCreated`. The maker outlives a failed try and notes its attempts in the begun room, so
 * that a later try can start from them. Failures end in an alert, after which the form can be used
 * again.
 */
import { use, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { toRawProperties } from 'shared/core/backend/normalisers/records';
import type { ModularRecordProperties } from 'shared/core/domain/record';
import { ZSchemaRemarkableColumns } from 'shared/core/domain/schema';
import { showError } from 'shared/core/modules/alert';
import { describeFailure } from 'shared/core/modules/apiCalls';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { createRoomMaker, getTemporaryRoomDefaultStatus } from 'shared/core/modules/room';
import { type RoomCardSlice, selectAllRoomCards } from 'shared/core/modules/roomCard';
import { type SchemaSlice, selectRoomSchema } from 'shared/core/modules/schema';
import { selectCurrentUserId } from 'shared/core/modules/user';
import { trackEvent } from 'shared/core/runtime/analytics';
import { dismissNativeKeyboard } from 'shared/uiKit/hooks';
import { BegunRoomContext } from '../begunRoom';

const { ROOM_TITLE, ROOM_LABELS, ROOM_RESPONSIBLE, ROOM_STATUS } = ZSchemaRemarkableColumns;

export type RoomCreation = {
  poolId: string;
  /**
   * May be left out: the labels then have no value and `category_count` is 0.
   */
  labelIds?: readonly string[];
  onRoomCreated: (roomId: string) => void;
};

/**
 * Choices and users are lists even for a single one. Without a status the value is undefined, not
 * a list with undefined in it.
 */
const toProperties = (name: string, userId: string, labelIds?: readonly string[], statusId?: string) =>
  ({
    [ROOM_TITLE]: { columnType: 'shortText', value: name },
    [ROOM_LABELS]: { columnType: 'selectMultiple', value: labelIds },
    [ROOM_RESPONSIBLE]: { columnType: 'user', value: [userId] },
    [ROOM_STATUS]: { columnType: 'selectSingle', value: statusId ? [statusId] : undefined },
  }) satisfies ModularRecordProperties;

/** Makes the room, complete enough to be used at once. */
export function useRoomCreation({ poolId, labelIds, onRoomCreated }: RoomCreation) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  // Schema and room cards are read from the store when needed. They are thus as of that moment,
  // and their changes do not draw the form again.
  const { getState } = useStore<SchemaSlice & RoomCardSlice>();
  const userId = useSelector(selectCurrentUserId);
  const [isLoading, setLoading] = useState(false);
  const maker = useRef<ReturnType<typeof createRoomMaker>>(undefined);
  const { begun, note } = use(BegunRoomContext);

  async function create(name: string, emoji?: string): Promise<void> {
    // Without a user or with a blank name it ends quietly: no alert, no loading state.
    if (!userId || name.trim() === '' || isLoading) return;
    setLoading(true);
    dismissNativeKeyboard();
    try {
      // Built at the first valid submit and kept for later ones. `begun.attempts` is read only
      // here; from then on the maker reports its attempts through `onAttempt`.
      maker.current ??= createRoomMaker({
        attempts: begun.attempts,
        // Compares titles exactly. With cards titled 'Site A', 'Site B' and 'Site A', asking for
        // 'Site A' gives two ids; cards that do not match add nothing.
        findRoomIds: (title) =>
          Object.values(selectAllRoomCards(getState())).flatMap((card) => (card.title === title ? card.roomId : [])),
        onAttempt: (attempts) => note({ attempts }, true),
      });
      const statusId = getTemporaryRoomDefaultStatus(selectRoomSchema(poolId)(getState()));
      const recordProperties = toRawProperties(toProperties(name, userId, labelIds, statusId));
      // The current user is the only member at first, and also the one responsible.
      const roomId = await maker.current({ poolId, members: [userId], emoji, recordProperties });
      trackEvent({
        eventName: 'Create Conversation',
        origin: 'add_button',
        room_id: roomId,
        room_name: name,
        category_count: labelIds?.length ?? 0,
      });
      onRoomCreated(roomId);
    } catch (error) {
      console.error('Error while creating room', error);
      dispatch(showError({ title: t('internalError'), message: describeFailure(t, error) }));
    }
    // Reached after a failure too, since the `catch` does not throw on; otherwise the button would
    // stay disabled.
    setLoading(false);
  }
  return { isLoading, onSubmit: useEnsureOnline(create, [poolId, labelIds, userId, isLoading]) };
}
