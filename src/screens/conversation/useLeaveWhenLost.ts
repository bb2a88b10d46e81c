import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { isAtLeastPoolAdmin, isAtLeastPoolStandard } from 'shared/core/domain/roles';
import type { Room } from 'shared/core/domain/room';
import { showInfo } from 'shared/core/modules/alert';
import type { DraftSlice } from 'shared/core/modules/draft';
import { type LoaderSlice, selectLoading } from 'shared/core/modules/loader';
import type { OfflineMessageSlice } from 'shared/core/modules/offlineMessage';
import {
  getRoomDeletionLoaderId,
  type RoomSlice,
  selectIsCurrentUserRoomMember,
  selectIsRoomOutOfReach,
  selectRoom,
  selectRoomTitle,
} from 'shared/core/modules/room';
import { returnUnsent } from 'shared/core/modules/sending';
import { selectCurrentUserIsSuperadmin, selectCurrentUserRole, type UserSlice } from 'shared/core/modules/user';
import { dismissOverlays } from 'shared/uiKit/hooks';
import { navigationService } from 'src/navigation';

/** Whether the room is open to the user without being a member of it. */
const selectMayReadAlong =
  ({ visibility, poolId }: Pick<Room, 'visibility' | 'poolId'>) =>
  (state: UserSlice): boolean => {
    const role = selectCurrentUserRole(poolId)(state);
    if (selectCurrentUserIsSuperadmin(state)) return true;
    if (visibility === 'pool') return isAtLeastPoolStandard(role);
    return visibility === 'administrator' && isAtLeastPoolAdmin(role);
  };

/**
 * Nothing more arrives for somebody who was taken out of a conversation, or where there is none: links and notifications
 * outlive their conversations. They are told so, and led away, from the chat as from all that lies above it. Whoever
 * leaves it, or deletes it, knows.
 */
export function useLeaveWhenLost(roomId: string): void {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const store = useStore<DraftSlice & LoaderSlice & OfflineMessageSlice & RoomSlice & UserSlice>();
  const isMember = useSelector(selectIsCurrentUserRoomMember(roomId));
  const isOutOfReach = useSelector(selectIsRoomOutOfReach(roomId));
  const isFocused = useIsFocused();
  const memberOf = useRef<string>(undefined);
  useEffect(() => {
    if (!isFocused) return;
    const wasMember = memberOf.current === roomId;
    memberOf.current = isMember ? roomId : undefined;
    const state = store.getState();
    const room = selectRoom(roomId)(state);
    const isDeletedHere = selectLoading(getRoomDeletionLoaderId(roomId))(state);
    const isExcluded = wasMember && !isMember && room && !selectMayReadAlong(room)(state);
    if (!isExcluded && !isOutOfReach) return;
    const title = selectRoomTitle(roomId)(state) ?? '';
    const reason = isExcluded
      ? { title, message: t('removeSelfTicketAlertMessage') }
      : { title: t('conversationNotAccessible') };
    // Of the whole workspace they have just been told, which says more.
    const isOfLostPool = isExcluded && selectCurrentUserRole(room.poolId)(state) === 'outsider';
    if (!isDeletedHere && !returnUnsent(state, roomId, reason) && !isOfLostPool) dispatch(showInfo(reason));
    // Photos and people of the room don't belong over the list of the others.
    dismissOverlays();
    navigationService.navigate('Home');
  }, [dispatch, isFocused, isMember, isOutOfReach, roomId, store, t]);
}
