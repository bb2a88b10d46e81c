/*
 * Changes the roles of a workspace's members and lets people in by invitation. Both role calls go
 * through `changeRoles` and differ in the function that works out the new roles. An invitation is
 * made for a workspace or a room, turned into a link, and handed back or sent by text message. The
 * key of such a link then leads back to the invitation: `checkInviteLink` describes it, and
 * `joinInviteLink` uses it to enter the workspace first and then the room.
 */
import type { CountryCode } from 'libphonenumber-js';
import type { RawRoleId } from 'shared/core/backend/raw';
import type { MemberCalls, RawInvitationTarget } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import { idOf } from '../../documents/typedDocuments';
import { forbidden, notFound, Refusal } from '../../http/refusal';
import { readWholeNumber } from '../../phoneNumbers';
import { findPoolProvider } from '../accounts';
import { documentId, shortText } from '../payloads';
import { addLogs } from '../records/logs';
import { findPoolMember, permissionsOf, requireGranted } from '../rights';
import { serve } from '../serve';
import type { CallContext } from '../types';
import {
  createInviteLink,
  createPoolInvitation,
  createRoomInvitation,
  type FoundInvitation,
  findInvitation,
  findPlace,
  type Invitation,
  isWelcome,
  writeInvitation,
} from './invitations';
import { exclude, findOtherOwner, isColleague, joinRoom, setPoolRoles } from './memberships';

const roleChange = z.object({
  poolId: documentId,
  memberId: documentId,
  roleId: z.enum(['own', 'adm', 'std', 'room', 'ext']),
});

/**
 * `type` decides which ids have to be there. The targets for rooms name the room and not its
 * workspace.
 */
const invitationTarget = z.discriminatedUnion('type', [
  z.object({ type: z.literal('pool'), poolId: documentId }),
  z.object({ type: z.literal('room'), roomId: documentId }),
  z.object({ type: z.literal('room-external'), roomId: documentId, senderUserId: documentId }),
]);

type RoleChange = z.infer<typeof roleChange>;

/**
 * What a colleague gets, whether by `assignRole` or by an invitation.
 */
const colleagueRoles: readonly RawRoleId[] = ['std', 'room'];

/** A colleague also manages rooms. Every other role stands for itself. */
function addRole(roles: readonly RawRoleId[], roleId: RawRoleId): readonly RawRoleId[] {
  // Adds to the roles held, and the set keeps `room` from appearing twice: `['adm']` becomes
  // `['adm', 'room']`.
  if (roleId === 'room') return [...new Set([...roles, roleId])];
  // Replaces the roles held: `adm` given to somebody with `['own']` leaves `['adm']`. Assigning
  // can therefore take a role away, which `changeRoles` has to check.
  return roleId === 'std' ? colleagueRoles : [roleId];
}

/**
 * `change` works out the new roles from those held and stores nothing. The refusals come before
 * the first write, so a refused change leaves the member as they were.
 */
function changeRoles(
  context: CallContext,
  { poolId, memberId }: RoleChange,
  change: (roles: readonly RawRoleId[]) => readonly RawRoleId[],
) {
  requireGranted(context, poolId, 'Members.roles');
  const member = findPoolMember(context, poolId, memberId);
  if (!member) throw notFound('Member');
  const { roles: before = [] } = member;
  const after = change(before);
  // Nobody gives or takes away more than they have: an administrator neither makes nor unmakes an owner.
  requireGranted(context, poolId, ...[...before, ...after].flatMap(permissionsOf));
  // Matters when ownership is lost, by either call. For a sole owner, `['own']` turning into
  // `['adm']` or `[]` ends in a 409; with a second owner it goes through.
  if (before.includes('own') && !after.includes('own') && !findOtherOwner(context, poolId, memberId)) {
    throw new Refusal(409, 'LastOwner', 'Somebody has to own the workspace');
  }
  setPoolRoles(context, poolId, memberId, after);
  // Compares both sides, so it applies to somebody who stops being a colleague and not to one who
  // wasn't one before.
  if (isColleague(before) && !isColleague(after)) exclude(context, poolId, memberId);
  return { updatedAt: context.now };
}

/**
 * The last argument for a room tells whether the invitation is for guests, as in the link calls
 * below.
 */
function createInvitation(context: CallContext, target: RawInvitationTarget): Invitation {
  return target.type === 'pool'
    ? createPoolInvitation(context, target.poolId)
    : createRoomInvitation(context, target.roomId, target.type === 'room-external');
}

/**
 * The region makes it possible to read numbers written without a country code. The result is the
 * international form, so two spellings of one number come out equal.
 */
function readPhoneNumber(text: string, regionCode: string): string {
  const phoneNumber = readWholeNumber(text, regionCode as CountryCode);
  if (!phoneNumber) throw new Refusal(400, 'InvalidPhoneNumber', `${text} is not a phone number`);
  return phoneNumber.number;
}

/** Whoever was a guest becomes a colleague by a colleague's invitation. Nobody loses anything by one. */
function joinPool(context: CallContext, invitation: FoundInvitation): void {
  const { poolId, isForGuests } = invitation;
  const { userId } = context.user;
  const { collection } = context.documents;
  const isMember = findPoolMember(context, poolId, userId) !== undefined;
  // The role is read for a current member. For others it counts as missing, even if their user
  // document still names one.
  const role = isMember ? collection('users').get(userId)?.fields.inPools?.[poolId]?.role : undefined;
  // Somebody with a role stays as they are, except for a guest with an invitation for colleagues,
  // who goes on. This comes before the check below, so members are not refused for an invitation
  // they don't need.
  if (role && (role !== 'external' || isForGuests)) return;
  if (!isWelcome(context, poolId, invitation)) throw notFound('Invitation');
  // The same standing has two spellings: `ext` among the roles set here, `external` in the user's
  // document read above.
  setPoolRoles(context, poolId, userId, isForGuests ? ['ext'] : colleagueRoles);
  // Guests stop here and are not put into the rooms meant for everyone.
  if (isForGuests) return;
  for (const room of collection('rooms').find({ equal: { poolId, type: 'everyone' } })) {
    joinRoom(context, idOf(room), userId);
    addLogs(context, idOf(room), [{ type: 'internalMemberJoinedPool', userId, poolId }]);
  }
}

/**
 * `publicUrl` is fixed once for the table and handed to `createInviteLink` by the calls that make
 * links.
 */
export const createMemberCallables = (publicUrl: string) =>
  serve<keyof MemberCalls>({
    assignRole: {
      payload: roleChange,
      run: (context, change) => changeRoles(context, change, (roles) => addRole(roles, change.roleId)),
    },

    unassignRole: {
      payload: roleChange,
      // Taking away a role that isn't held leaves the list as it was, but still passes through the
      // same checks.
      run: (context, change) =>
        changeRoles(context, change, (roles) => roles.filter((roleId) => roleId !== change.roleId)),
    },

    generatePoolInviteLinkForStandard: {
      payload: z.object({ poolId: documentId }),
      run: (context, { poolId }) => createInviteLink(context, publicUrl, createPoolInvitation(context, poolId)),
    },

    generatePoolAndRoomInviteLinkForStandard: {
      payload: z.object({ roomId: documentId }),
      run: (context, { roomId }) => createInviteLink(context, publicUrl, createRoomInvitation(context, roomId, false)),
    },

    generatePoolAndRoomInviteLinkForExternal: {
      payload: z.object({ roomId: documentId }),
      run: (context, { roomId }) => createInviteLink(context, publicUrl, createRoomInvitation(context, roomId, true)),
    },

    sendSmsInvites: {
      payload: z.object({
        recipientPhoneNumbers: z.array(shortText).max(50),
        invitationTarget,
        regionCode: shortText,
      }),
      run(context, { recipientPhoneNumbers, invitationTarget: target, regionCode }) {
        // Spent before anything is looked up, and by the number of entries sent: one number given
        // twice costs two, although one message goes out.
        context.budgets.spend('invite by text message', context.user.userId, recipientPhoneNumbers.length);
        const invitation = createInvitation(context, target);
        const place = findPlace(context.documents, invitation);
        if (!place) throw notFound('Pool');
        // One that is wrong refuses them all: nobody is to get a link that is never stored.
        const numbers = recipientPhoneNumbers.map((text) => readPhoneNumber(text, regionCode));
        // The numbers are already in international form, so the set drops the same number in
        // another spelling. The link is made inside the loop, once per recipient.
        for (const to of new Set(numbers)) {
          const link = createInviteLink(context, publicUrl, invitation);
          context.outside.send({ kind: 'sms', to, text: writeInvitation(context, place, link) });
        }
      },
    },

    checkInviteLink: {
      payload: z.object({ key: documentId }),
      isOpenToAnyone: true,
      // Can be called without signing in, so it makes no use of `context.user`. An unknown key is
      // a normal answer here, while `joinInviteLink` refuses it.
      run(context, { key }) {
        const { documents } = context;
        const invitation = findInvitation(context, key);
        if (!invitation) return { status: 'invalid' };
        const { poolId, roomId, name } = invitation;
        return roomId === undefined
          ? {
              status: 'valid',
              type: 'pool',
              poolId,
              poolName: name,
              identityProvider: findPoolProvider(documents, poolId),
            }
          : { status: 'valid', type: 'room', poolId, roomId, roomName: name };
      },
    },

    joinInviteLink: {
      payload: z.object({ key: documentId, userId: documentId }),
      run(context, { key, userId }) {
        // The payload names the user who joins, and that has to be the one who is signed in:
        // nobody joins for somebody else.
        if (userId !== context.user.userId) throw forbidden();
        const invitation = findInvitation(context, key);
        if (!invitation) throw notFound('Invitation');
        const { roomId } = invitation;
        // The room is checked before `joinPool` writes anything, so an invitation that no longer
        // holds for the room doesn't let somebody into the workspace.
        if (roomId !== undefined && !isWelcome(context, roomId, invitation)) throw notFound('Invitation');
        joinPool(context, invitation);
        // Also reached when `joinPool` had nothing to change, which is how an existing member gets
        // into a further room.
        if (roomId !== undefined) joinRoom(context, roomId, userId);
      },
    },
  });
