/*
 * Chooses the greeting for a room and whether an invitation goes with it. RoomPreface looks up the
 * room and draws nothing while there is none; usePreface then derives the wording and the
 * permission from the type of room, the user's role and whether anybody else is in the pool.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { useInvitationDialog } from 'shared/components/invitationDialog';
import { getUserPoolRole, isAtLeastPoolAdmin } from 'shared/core/domain/roles';
import { type Room, RoomType } from 'shared/core/domain/room';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { selectRoom } from 'shared/core/modules/room';
import { selectAllPoolUsers, selectCurrentUser } from 'shared/core/modules/user';
import { Button } from 'shared/uiKit';
import { Preface } from './Preface';

/** People that came with the demonstration are no company. */
export function useUserAloneInPool(): boolean {
  const poolId = useSelector(selectCurrentPoolId);
  // The one entry left is taken to be the user. An empty list, with a length of 0, doesn't count
  // as being alone.
  return Object.keys(useSelector(selectAllPoolUsers(poolId, true))).length === 1;
}

function InviteBlock({ poolId, isEveryoneRoom }: { poolId: string; isEveryoneRoom: boolean }) {
  const { t } = useTranslation();
  // Outside the everyone room this block appears only for a user who is alone, so two sources
  // cover all cases.
  const source = isEveryoneRoom ? 'everyone_room' : 'alone_in_pool';
  const [dialog, openDialog] = useInvitationDialog({ type: 'pool', poolId, source });
  return (
    <View>
      <Button
        variant="QUATERNARY"
        size="SMALL"
        icon="users-plus"
        text={t('conversationPreface.everyoneInviteButton')}
        onPress={openDialog}
      />
      {dialog}
    </View>
  );
}

function usePreface({ type, poolId }: Room) {
  const isAdmin = isAtLeastPoolAdmin(getUserPoolRole(useSelector(selectCurrentUser), poolId));
  // Called before the return below, since hooks must run in the same order at each render.
  const isAlone = useUserAloneInPool();
  // Here being alone decides and the role doesn't matter; in the everyone room it is the other way
  // round.
  if (type !== RoomType.EVERYONE) return { translation: 'conversationPreface.default', mayInvite: isAlone };
  return {
    translation: isAdmin ? 'conversationPreface.everyoneInvite' : 'conversationPreface.everyone',
    mayInvite: isAdmin,
  };
}

function KnownRoomPreface({ room, children }: { room: Room; children?: ReactNode }) {
  const { translation, mayInvite } = usePreface(room);
  return (
    <Preface translation={translation}>
      {children}
      {mayInvite && <InviteBlock poolId={room.poolId} isEveryoneRoom={room.type === RoomType.EVERYONE} />}
    </Preface>
  );
}

/** Says what the conversation is for, and offers to bring colleagues where the user may and there is reason to. */
export function RoomPreface({ roomId, children }: { roomId: string; children?: ReactNode }) {
  const room = useSelector(selectRoom(roomId));
  return room ? <KnownRoomPreface room={room}>{children}</KnownRoomPreface> : null;
}
