import { exclusionId, type FieldsOf, poolMemberId, type TypedDocuments } from '../../documents/typedDocuments';
import { type Language, readLanguage } from '../../language';
import { isGranted, requireGranted, requireRoom } from '../rights';
import type { CallContext, OpenCallContext } from '../types';

export type Invitation = FieldsOf<'invitations'>;

/** Links are passed on, and end up where nobody remembers them. */
const LIFETIME_MS = 30 * 24 * 60 * 60 * 1000;

export function createPoolInvitation(context: CallContext, poolId: string): Invitation {
  requireGranted(context, poolId, 'Members.invite');
  return { poolId, isForGuests: false, createdBy: context.user.userId };
}

export function createRoomInvitation(context: CallContext, roomId: string, isForGuests: boolean): Invitation {
  const { poolId } = requireRoom(context, roomId);
  requireGranted(context, poolId, 'Room.edit', 'Members.invite');
  return { poolId, roomId, isForGuests, createdBy: context.user.userId };
}

/** Stores the invitation and answers its link, in the form in which the app takes it apart. */
export function createInviteLink({ documents, createId }: CallContext, publicUrl: string, invitation: Invitation) {
  const key = createId();
  documents.collection('invitations').set(key, invitation);
  return `${publicUrl}/invites/${invitation.roomId ? 'room' : 'pool'}/${key}`;
}

/** With what the pool or the room is called. */
type PlacedInvitation = Invitation & { readonly name: string };
export type FoundInvitation = PlacedInvitation & { readonly createdAt: Date };

/** Nothing when the place is gone, when the invitation has ended, or when there never was one. */
export function findInvitation(
  { documents, now }: Pick<OpenCallContext, 'documents' | 'now'>,
  key: string,
): FoundInvitation | undefined {
  const { fields: invitation, createTime: createdAt } = documents.collection('invitations').get(key) ?? {};
  if (!invitation || !createdAt || now.getTime() - createdAt.getTime() > LIFETIME_MS) return undefined;
  const { createdBy: userId, poolId } = invitation;
  if (userId && !isGranted({ documents, user: { userId } }, poolId, 'Members.invite')) return undefined;
  const placed = findPlace(documents, invitation);
  return placed && { ...placed, createdAt };
}

/** Who was taken out of a pool or a room comes back by a later invitation only. */
export function isWelcome({ documents, user }: CallContext, placeId: string, { createdAt }: FoundInvitation): boolean {
  const { collection } = documents;
  const exclusion = collection('exclusions').get(exclusionId(placeId, user.userId));
  const membership = collection('poolMemberPreview-1n').get(poolMemberId(placeId, user.userId));
  const departure = membership?.fields.isCurrentMember === false ? membership : undefined;
  return [exclusion, departure].every((end) => !end || end.updateTime < createdAt);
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

/** People choose these names. A text message that comes from us tells no stories, and leads nowhere but here. */
const quote = (name: string) =>
  name
    .replace(/[.:/@](?=\S)/g, ' ')
    .replace(/\s+/g, ' ')
    .replace(/^(.{40}).+$/su, '$1…');

/** In the language of the workspace: nothing is known of who will read it. */
export function writeInvitation({ documents, user }: CallContext, { poolId, name }: PlacedInvitation, link: string) {
  const { collection } = documents;
  const language = readLanguage(collection('pools').get(poolId)?.fields.language);
  const inviter = collection('users').get(user.userId)?.fields.username ?? 'Zelfor';
  return TEXTS[language](quote(inviter), quote(name), link);
}
