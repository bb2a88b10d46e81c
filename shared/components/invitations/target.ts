import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import { selectRoom } from 'shared/core/modules/room';
import type { TrackedEvent } from 'shared/core/runtime/analytics';

/** What an invitation leads to. `source` tells where it was begun. */
export type InvitationTarget = { readonly source?: string } & (
  | { readonly type: 'pool'; readonly poolId: string }
  /** Newcomers join the room's pool too, as colleagues. */
  | { readonly type: 'room'; readonly roomId: string }
  /** They come as guests of one colleague and see nothing but the room. */
  | { readonly type: 'room-external'; readonly roomId: string; readonly senderUserId: string }
);

type InvitationMethod = 'invite_from_contacts' | 'share_link';

const trackedTargets = {
  pool: 'pool_invitation',
  room: 'room_invitation',
  'room-external': 'room_external_invitation',
} as const;

export function useInviteCollaboratorsTrackingEvent(method: InvitationMethod, target: InvitationTarget): TrackedEvent {
  const { type, source } = target;
  const roomId = type === 'pool' ? undefined : target.roomId;
  const roomPoolId = useSelector(selectRoom(roomId))?.poolId;
  const poolId = type === 'pool' ? target.poolId : (roomPoolId ?? 'unknown');
  return useMemo(
    () => ({
      eventName: 'Invite Members',
      method,
      target: trackedTargets[type],
      pool_id: poolId,
      ...(roomId !== undefined && { room_id: roomId }),
      source,
    }),
    [method, type, poolId, roomId, source],
  );
}
