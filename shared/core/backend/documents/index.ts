import { mediaDocuments } from './media';
import { messageDocuments } from './messages';
import { poolDocuments } from './pools';
import { recordDocuments } from './records';
import { roomDocuments } from './rooms';
import { schemaDocuments } from './schemas';
import { userDocuments } from './users';

/**
 * Every way in which the app reads documents. What begins with "subscribeTo" calls back on every change until the
 * function that it answers is called; the rest reads once.
 */
export const Firestore = Object.freeze({
  ...roomDocuments,
  ...userDocuments,
  ...poolDocuments,
  ...schemaDocuments,
  ...recordDocuments,
  ...messageDocuments,
  ...mediaDocuments,
});

export { getFirestoreCollection, readDocument, readQuery, where } from './database';
export type { MessageCursor, MessageDocument, ReadMessages } from './messages';
export { onSnapshotDoc, onSnapshotQuery } from './onSnapshot';
export { FirestorePoolMemberPreview } from './poolMembers';
