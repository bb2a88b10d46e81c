/*
 * Settles by roles who may create or delete a record, and by sender, support or role who may
 * change where an attachment was made.
 */
import type { Attachment } from '../attachment';
import { ALLOWED, and, getRoomPermissions, granted, refused } from './granted';
import type { Guard } from './types';

const editAttachmentGeolocation: Guard<[Pick<Attachment, 'senderUserId'>]> = (actor, poolId, { senderUserId }) => {
  // A sender needs no role in the pool.
  const isAllowed =
    actor.claims.support || senderUserId === actor.userId || getRoomPermissions(actor, poolId).correct === true;
  return isAllowed ? ALLOWED : refused('unauthorized');
};

export const ModularFolderGuards = {
  create: and(granted('Room.talk'), granted('Record.create')),
  delete: and(granted('Room.edit'), granted('Record.delete')),
  editAttachmentGeolocation,
};
