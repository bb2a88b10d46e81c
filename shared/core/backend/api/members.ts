/*
 * Gives the calls on roles and invitations. Changes of a role answer with the parsed time of the
 * update, the others with their result as it came.
 */
import { givesResult, givesUpdateTime } from './answers';

export const memberApi = {
  assignRole: givesUpdateTime('assignRole'),
  checkInviteLink: givesResult('checkInviteLink'),
  generatePoolInviteLinkForStandard: givesResult('generatePoolInviteLinkForStandard'),
  generateRoomInviteLinkForExternal: givesResult('generatePoolAndRoomInviteLinkForExternal'),
  generateRoomInviteLinkForStandard: givesResult('generatePoolAndRoomInviteLinkForStandard'),
  joinInviteLink: givesResult('joinInviteLink'),
  sendSmsInvites: givesResult('sendSmsInvites'),
  unassignRole: givesUpdateTime('unassignRole'),
};
