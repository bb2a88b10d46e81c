import { typedDocuments } from '../../access';
import type { DocumentStore } from '../../documents/types';
import { type Language, readLanguage } from '../../identity/texts';
import { requireGranted, requireRoom } from '../rights';
import type { CallContext } from '../types';

/** What a link lets people join: the pool as a colleague, or one of its rooms as a colleague or as a guest. */
export type Invitation = { readonly poolId: string; readonly roomId?: string; readonly isForGuests: boolean };

/** No client listens to this collection: whoever could read it could join anything. */
const pathOf = (key: string) => `invitations/${key}`;

export function createPoolInvitation(context: CallContext, poolId: string): Invitation {
  requireGranted(context, poolId, 'Members.invite');
  return { poolId, isForGuests: false };
}

export function createRoomInvitation(context: CallContext, roomId: string, isForGuests: boolean): Invitation {
  const { poolId } = requireRoom(context, roomId);
  requireGranted(context, poolId, 'Room.edit', 'Members.invite');
  return { poolId, roomId, isForGuests };
}

/** Stores the invitation and answers its link, in the form in which the app takes it apart. */
export function createInviteLink({ documents, createId }: CallContext, publicUrl: string, invitation: Invitation) {
  const key = createId();
  documents.set(pathOf(key), invitation as Required<Invitation>);
  return `${publicUrl}/invites/${invitation.roomId ? 'room' : 'pool'}/${key}`;
}

/** With what the pool or the room is called. */
export type PlacedInvitation = Invitation & { readonly name: string };

/** Nothing when the place is gone, or when there never was such an invitation. */
export function findInvitation(documents: DocumentStore, key: string): PlacedInvitation | undefined {
  const invitation = documents.get(pathOf(key))?.fields as Invitation | undefined;
  return invitation && findPlace(documents, invitation);
}

export function findPlace(documents: DocumentStore, invitation: Invitation): PlacedInvitation | undefined {
  const { collection } = typedDocuments(documents);
  const { poolId, roomId } = invitation;
  const pool = collection('pools').get(poolId)?.fields;
  if (!pool || roomId === undefined) return pool && { ...invitation, name: pool.name };
  const room = collection('rooms').get(roomId)?.fields;
  return room && { ...invitation, name: String(room.record.properties.title?.value ?? '') };
}

const TEXTS: Record<Language, (inviter: string, place: string, link: string) => string> = {
  en: (inviter, place, link) => `${inviter} invites you to ${place} on Zelfor: ${link}`,
  fr: (inviter, place, link) => `${inviter} vous invite dans ${place} sur Zelfor : ${link}`,
  it: (inviter, place, link) => `${inviter} ti invita in ${place} su Zelfor: ${link}`,
  de: (inviter, place, link) => `${inviter} lädt dich zu ${place} auf Zelfor ein: ${link}`,
  es: (inviter, place, link) => `${inviter} te invita a ${place} en Zelfor: ${link}`,
};

/** In the language of the workspace: nothing is known of who will read it. */
export function writeInvitation({ documents, user }: CallContext, { poolId, name }: PlacedInvitation, link: string) {
  const { collection } = typedDocuments(documents);
  const language = readLanguage(collection('pools').get(poolId)?.fields.language);
  const inviter = collection('users').get(user.userId)?.fields.username ?? 'Zelfor';
  return TEXTS[language](inviter, name, link);
}
