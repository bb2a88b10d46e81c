import type { RawIdentityProvider, RawRoleId } from '../pool';
import type { RawUpdateTime } from './value';

/** `source` names the screen that invited. */
export type RawInvitationTarget = { source?: string } & (
  | { type: 'pool'; poolId: string }
  | { type: 'room'; roomId: string }
  | { type: 'room-external'; roomId: string; senderUserId: string }
);

export type RawInvitation =
  | { status: 'invalid' }
  | { status: 'valid'; type: 'pool'; poolId: string; poolName: string; identityProvider?: RawIdentityProvider }
  | { status: 'valid'; type: 'room'; poolId: string; roomId: string; roomName: string };

/** `memberId` is the user's id. */
type RoleChange = { poolId: string; memberId: string; roleId: RawRoleId };

export type MemberCalls = {
  assignRole: { payload: RoleChange; answer: RawUpdateTime };
  /** Also asked by people who aren't signed in. */
  checkInviteLink: { payload: { key: string }; answer: RawInvitation };
  /** Like the next two, answers the link itself. */
  generatePoolAndRoomInviteLinkForExternal: { payload: { roomId: string }; answer: string };
  generatePoolAndRoomInviteLinkForStandard: { payload: { roomId: string }; answer: string };
  generatePoolInviteLinkForStandard: { payload: { poolId: string }; answer: string };
  joinInviteLink: { payload: { key: string; userId: string }; answer: undefined };
  sendSmsInvites: {
    payload: {
      recipientPhoneNumbers: readonly string[];
      invitationTarget: RawInvitationTarget;
      /** Country whose numbers are written without prefix. */
      regionCode: string;
    };
    answer: undefined;
  };
  unassignRole: { payload: RoleChange; answer: RawUpdateTime };
};
