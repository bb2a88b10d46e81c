import type { FieldsOf, TypedDocuments } from '../../documents/typedDocuments';
import { type Language, readLanguage } from '../../language';
import { requireGranted, requireRoom } from '../rights';
import type { CallContext } from '../types';

export type Invitation = FieldsOf<'invitations'>;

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
  documents.collection('invitations').set(key, invitation);
  return `${publicUrl}/invites/${invitation.roomId ? 'room' : 'pool'}/${key}`;
}

/** With what the pool or the room is called. */
export type PlacedInvitation = Invitation & { readonly name: string };

/** Nothing when the place is gone, or when there never was such an invitation. */
export function findInvitation(documents: TypedDocuments, key: string): PlacedInvitation | undefined {
  const invitation = documents.collection('invitations').get(key)?.fields;
  return invitation && findPlace(documents, invitation);
}

export function findPlace(documents: TypedDocuments, invitation: Invitation): PlacedInvitation | undefined {
  const { collection } = documents;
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
  const { collection } = documents;
  const language = readLanguage(collection('pools').get(poolId)?.fields.language);
  const inviter = collection('users').get(user.userId)?.fields.username ?? 'Zelfor';
  return TEXTS[language](inviter, name, link);
}
