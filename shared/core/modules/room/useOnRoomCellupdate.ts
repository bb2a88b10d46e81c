/*
 * Returns a callback that takes a batch of cell edits and handles them one by one, in their order.
 * Each edit of a room found in `rooms` is tracked first, then dispatched either as a record update
 * or as a change of members. The state is read before the edit's own command goes out.
 */
import { useCallback } from 'react';
import { useDispatch, useStore } from 'react-redux';
import type { ModularRecordProperty } from '../../domain/record/types';
import type { Room } from '../../domain/room';
import type { SchemaColumn } from '../../domain/schema/types';
import { trackEvent } from '../../runtime/analytics';
import { selectUsers } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { changeRoomUsersRequest, updateRoomRecord } from './actions';
import { hasRoomExternalMembers } from './utils';

type CellUpdate = {
  /** The room's. */
  id: string;
  column: Pick<SchemaColumn, 'key' | 'name' | 'type'>;
  value: ModularRecordProperty['value'];
};

function toMemberChange({ id, members }: Room, value: CellUpdate['value']) {
  // A cleared cell counts as an empty list, so everyone in the room is removed.
  const memberIds = (value ?? []) as readonly string[];
  return changeRoomUsersRequest({
    roomId: id,
    addedUserIds: memberIds.filter((userId) => !(userId in members)),
    removedUserIds: Object.keys(members).filter((userId) => !memberIds.includes(userId)),
  });
}

/** Turns edits of rooms' records into commands. One column stands for the members, who are no part of the record. */
export function useOnRoomCellupdate(_poolId: string | undefined, rooms: Readonly<Record<string, Room>>) {
  const dispatch = useDispatch();
  // The store itself, not a selector: users are read at the moment of an edit, and the callback
  // stays the same when they change.
  const store = useStore<UserSlice>();
  return useCallback(
    (updates: readonly CellUpdate[]) => {
      for (const { id, column, value } of updates) {
        const room = rooms[id];
        // Tracking needs the room's members, so an edit of a room that isn't in `rooms` goes
        // untracked.
        if (room) {
          trackEvent({
            eventName: 'Edit Conversation Property',
            is_shared: hasRoomExternalMembers(room, selectUsers(store.getState())),
            room_id: id,
            property_name: column.name,
            property_type: column.type,
          });
        }
        // A record update needs only the id and is sent even for a room not in `rooms`. A change
        // of members is a difference from the present ones, so without the room it is dropped.
        if (column.type !== 'roomMembers') {
          const property = { columnType: column.type, value } as ModularRecordProperty;
          dispatch(updateRoomRecord({ roomId: id, update: { [column.key]: property } }));
        } else if (room) {
          dispatch(toMemberChange(room, value));
        }
      }
    },
    [dispatch, store, rooms],
  );
}
