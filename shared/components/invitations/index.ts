export type { Contact } from './contacts';
export { InviteCollaboratorsStep } from './InviteCollaboratorsStep';
export { getInviteLinkForTarget, useInviteLinkMessageConfigGenerator, useShareInviteLink } from './inviteLink';
export { type InvitationTarget, useInviteCollaboratorsTrackingEvent } from './target';
export { useContactList } from './useContactList';
export { type InviteContact, useInviteContact } from './useInviteContact';
