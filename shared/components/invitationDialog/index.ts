export { InviteRoomMemberFlow } from './InviteRoomMemberFlow';
export { useInvitationDialog } from './useInvitationDialog';
