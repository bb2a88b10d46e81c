/*
 * Runs a whole service on a local port over a temporary folder, fills it with one pool and drives
 * it through signed-in callers. Answers are compared with the documents behind them, since a
 * membership is stored in several places. The tests share that one pool and build on each other:
 * roles, memberships and the owner change along the way, so their order matters.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { RawRoleId } from 'shared/core/backend/raw';
import { type Caller, signIn } from '../../../testing/caller';
import { type CollectionName, typedDocuments } from '../../documents/typedDocuments';
import { createMakers } from '../../makers';
import { type Service, startService } from '../../service';

const dataFolder = mkdtempSync(join(tmpdir(), 'members-'));
let service: Service;
/**
 * By user id. The setup fills in the fixed people, and each arrival in the invitation tests adds
 * two more.
 */
const callers: Record<string, Caller> = {};

const collection = <Name extends CollectionName>(name: Name) => typedDocuments(service.documents).collection(name);
/**
 * A name without a caller answers undefined, which fails the comparison of the answer instead of
 * throwing here.
 */
const call = (who: string, name: string, payload: object) => callers[who]?.call(`v69-${name}`, payload);
/**
 * Roles are stored twice: here as the list of role ids, and in the user's own document as the one
 * role that sums them up. Both are read so that a change to only one of them shows.
 */
const rolesOf = (userId: string) => collection('poolMemberPreview-1n').get(`pool@${userId}`)?.fields.roles;
const roleOf = (userId: string) => collection('users').get(userId)?.fields.inPools?.pool?.role;

beforeAll(async () => {
  service = await startService({ host: '127.0.0.1', port: 0, dataFolder });
  const make = createMakers(typedDocuments(service.documents));
  // The language decides that the text messages in the last test are French.
  make.makePool({ id: 'pool', name: 'Bridge works', language: 'fr-FR' });
  const people = { owner: 'owner', admin: 'administrator', mason: 'standard', guest: 'external' } as const;
  for (const [id, role] of Object.entries(people)) make.makeUser({ id, firstName: id, pools: { pool: role } });
  // These two start outside the pool. The stranger stays there for the refusals, while the
  // newcomer is let in by invitations.
  make.makeUser({ id: 'stranger' });
  make.makeUser({ id: 'newcomer' });
  make.makeSchema({ id: 'defects', poolId: 'pool' });
  // Joining as a colleague must lead into this room, and joining as a guest must not.
  make.makeRoom({ id: 'all', poolId: 'pool', memberIds: ['owner', 'mason'], type: 'everyone' });
  // The mason is neither a member nor an administrator, so to him this room has to look as if it
  // didn't exist.
  make.makeRoom({ id: 'office', poolId: 'pool', memberIds: ['owner'], visibility: 'administrator' });
  make.makeRoom({ id: 'site', poolId: 'pool', memberIds: ['owner', 'mason'], title: 'Site' });
  // Records keep their own list of readers, which has to follow when somebody joins the room.
  make.makeRecord({ id: 'leak', roomId: 'site', schemaId: 'defects' });
  for (const userId of ['owner', 'admin', 'mason', 'guest', 'stranger', 'newcomer']) {
    service.identity.createAccount({ userId });
    callers[userId] = await signIn(service.url, service.identity.createCustomToken(userId));
  }
});
afterAll(async () => {
  await service.close();
  rmSync(dataFolder, { recursive: true });
});

// Each row starts from the roles that the row before left. The extra role joins a basic one, and a
// second time changes nothing; administrator replaces the whole list. Without std, what is left is
// only the extra role, and that counts as external.
test.each<[string, RawRoleId, RawRoleId[], string]>([
  ['assignRole', 'room', ['ext', 'room'], 'external'],
  ['assignRole', 'room', ['ext', 'room'], 'external'],
  ['assignRole', 'adm', ['adm'], 'administrator'],
  ['assignRole', 'std', ['std', 'room'], 'standard'],
  ['unassignRole', 'std', ['room'], 'external'],
  ['assignRole', 'ext', ['ext'], 'external'],
])('%s %s leaves %s, wherever the app looks', async (name, roleId, roles, role) => {
  const answer = await call('admin', name, { poolId: 'pool', memberId: 'guest', roleId });
  const member = collection('poolMemberPreview-1n').get('pool@guest')?.fields;
  // The answer carries the very time that was stored with the membership, as an ISO string.
  expect(answer).toEqual({ status: 200, result: { updatedAt: member?.updatedAt.toISOString() } });
  expect([rolesOf('guest'), roleOf('guest')]).toEqual([roles, role]);
});

// Lacking a right gives 403, also for raising oneself or touching the owner. A room the caller
// can't see, a person who isn't a member and an unknown key give 404, and a role that doesn't
// exist gives 400.
test.each([
  ['mason', 'assignRole', { poolId: 'pool', memberId: 'mason', roleId: 'own' }, 403],
  ['admin', 'assignRole', { poolId: 'pool', memberId: 'admin', roleId: 'own' }, 403],
  ['admin', 'unassignRole', { poolId: 'pool', memberId: 'owner', roleId: 'own' }, 403],
  ['admin', 'assignRole', { poolId: 'pool', memberId: 'owner', roleId: 'ext' }, 403],
  ['stranger', 'assignRole', { poolId: 'pool', memberId: 'stranger', roleId: 'std' }, 403],
  ['owner', 'assignRole', { poolId: 'pool', memberId: 'stranger', roleId: 'std' }, 404],
  ['owner', 'assignRole', { poolId: 'pool', memberId: 'mason', roleId: 'king' }, 400],
  ['guest', 'generatePoolInviteLinkForStandard', { poolId: 'pool' }, 403],
  ['stranger', 'generatePoolAndRoomInviteLinkForExternal', { roomId: 'site' }, 404],
  ['mason', 'generatePoolAndRoomInviteLinkForStandard', { roomId: 'office' }, 404],
  ['newcomer', 'joinInviteLink', { key: 'guessed', userId: 'newcomer' }, 404],
])('%s is refused %s of %j', async (who, name, payload, status) => {
  expect(await call(who, name, payload)).toMatchObject({ status });
});

/**
 * The mason invites, so a standard member's rights must be enough. The key is the last part of the
 * path: from a link that ends in /invites/room/abc it is abc. A refused call has no such link and
 * fails here, not later in the test.
 */
const invite = async (name: string, payload: object) => {
  const link = String((await call('mason', name, payload))?.result);
  expect(link).toMatch(`${service.url}/invites/`);
  return link.split('/').at(-1);
};

test('an invitation as a guest opens one room, and one as a colleague what all colleagues share', async () => {
  const guestKey = await invite('generatePoolAndRoomInviteLinkForExternal', { roomId: 'site' });
  // Sent without signing in, because whoever opens a link may not have an account yet.
  const anyone = await fetch(`${service.url}/app/v69-checkInviteLink`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ data: { key: guestKey } }),
  });
  const room = { status: 'valid', type: 'room', poolId: 'pool', roomId: 'site', roomName: 'Site' };
  expect(await anyone.json()).toEqual({ result: room });
  // The key is good, but nobody can use it to bring in somebody else.
  expect(await call('newcomer', 'joinInviteLink', { key: guestKey, userId: 'stranger' })).toMatchObject({
    status: 403,
  });
  expect(await call('newcomer', 'joinInviteLink', { key: guestKey, userId: 'newcomer' })).toEqual({ status: 200 });
  expect([rolesOf('newcomer'), roleOf('newcomer')]).toEqual([['ext'], 'external']);
  // The readers are the members in the order they came, followed by the visibility of the room.
  expect(collection('rooms').get('site')?.fields.visibleFor).toEqual(['owner', 'mason', 'newcomer', 'private']);
  expect(collection('modularFolders-projection-2n').get('leak')?.fields.userIds).toContain('newcomer');
  expect(collection('rooms').get('all')?.fields.members).not.toHaveProperty('newcomer');

  const colleagueKey = await invite('generatePoolInviteLinkForStandard', { poolId: 'pool' });
  const pool = { status: 'valid', type: 'pool', poolId: 'pool', poolName: 'Bridge works' };
  expect(await call('newcomer', 'checkInviteLink', { key: colleagueKey })).toEqual({ status: 200, result: pool });
  await call('newcomer', 'joinInviteLink', { key: colleagueKey, userId: 'newcomer' });
  // Using the guest's link once more must not turn a colleague back into a guest.
  await call('newcomer', 'joinInviteLink', { key: guestKey, userId: 'newcomer' });
  expect([rolesOf('newcomer'), roleOf('newcomer')]).toEqual([['std', 'room'], 'standard']);
  expect(collection('rooms').get('all')?.fields.members).toHaveProperty('newcomer');
  // The array has to match in length, too: one arrival is told, and neither joining as a guest nor
  // the repeated join adds another.
  const told = collection('messages-projection-2n').find({ equal: { roomId: 'all' } });
  const arrival = { type: 'internalMemberJoinedPool', userId: 'newcomer', poolId: 'pool' };
  expect(told.map(({ fields }) => fields)).toMatchObject([{ type: 'log', senderId: 'newcomer', event: arrival }]);

  // Checking an unknown key is an ordinary answer, whereas joining with it is refused with 404.
  expect(await call('newcomer', 'checkInviteLink', { key: 'guessed' })).toEqual({
    status: 200,
    result: { status: 'invalid' },
  });
});

describe('an invitation', () => {
  // Gives each arrival its own inviter, newcomer and room, so that an exclusion in one case
  // doesn't reach into the next.
  let count = 0;
  /** Somebody who came by a link of Mo's, who is a colleague, to a room that the owner is in, too. */
  async function arrive() {
    count += 1;
    const [inviter, newcomer, roomId] = [`mo-${count}`, `newcomer-${count}`, `hall-${count}`];
    const make = createMakers(typedDocuments(service.documents));
    make.makeUser({ id: inviter, pools: { pool: 'standard' } });
    make.makeUser({ id: newcomer });
    make.makeRoom({ id: roomId, poolId: 'pool', memberIds: ['owner', inviter], visibility: 'pool' });
    for (const userId of [inviter, newcomer]) {
      service.identity.createAccount({ userId });
      callers[userId] = await signIn(service.url, service.identity.createCustomToken(userId));
    }
    const link = await call(inviter, 'generatePoolAndRoomInviteLinkForStandard', { roomId });
    // Takes the same key each time, so a test can change something and then try the same link
    // again.
    const join = () =>
      call(newcomer, 'joinInviteLink', { key: String(link?.result).split('/').at(-1), userId: newcomer });
    // The link has to work once, or a later 404 would prove nothing.
    expect(await join()).toEqual({ status: 200 });
    return { inviter, newcomer, roomId, join };
  }

  test('does not bring back whoever was taken out of a room, or made a guest', async () => {
    const { newcomer, roomId, join } = await arrive();
    expect(await call('owner', 'changeRoomUsers', { roomId, removedUserIds: [newcomer] })).toEqual({ status: 200 });
    expect(await join()).toMatchObject({ status: 404 });
    // The first newcomer is already shut out of the room, so the change of role needs somebody
    // new.
    const other = await arrive();
    await call('owner', 'assignRole', { poolId: 'pool', memberId: other.newcomer, roleId: 'ext' });
    expect(await other.join()).toMatchObject({ status: 404 });
    expect(roleOf(other.newcomer)).toBe('external');
    await call(other.newcomer, 'changeRoomUsers', { roomId: other.roomId, removedUserIds: [other.newcomer] });
  });

  test('ends with the rights of whoever gave it, and after a month', async () => {
    const { inviter, newcomer, roomId, join } = await arrive();
    // Leaving by oneself doesn't count as being taken out: the same link still lets them back in.
    await call(newcomer, 'changeRoomUsers', { roomId, removedUserIds: [newcomer] });
    expect(await join()).toEqual({ status: 200 });
    // As a guest the inviter may no longer invite, and that ends the links already given, too.
    await call('owner', 'assignRole', { poolId: 'pool', memberId: inviter, roleId: 'ext' });
    expect(await join()).toMatchObject({ status: 404 });

    const later = await arrive();
    // One day more than the 30 that an invitation lasts. The argument still reads the real time,
    // as the spy passes calls through until it is given a value; from then on the clock stands
    // still.
    const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 31 * 24 * 60 * 60 * 1000);
    // Signed in anew under the moved clock, so that it is the age of the invitation that is put to
    // the test.
    callers[later.newcomer] = await signIn(service.url, service.identity.createCustomToken(later.newcomer));
    expect(await later.join()).toMatchObject({ status: 404 });
    clock.mockRestore();
  });
});

test('a workspace always has an owner', async () => {
  // The only owner would step down to administrator, which leaves the pool without one: refused,
  // with the roles as they were.
  const leave = () => call('owner', 'assignRole', { poolId: 'pool', memberId: 'owner', roleId: 'adm' });
  expect(await leave()).toMatchObject({ status: 409 });
  expect(rolesOf('owner')).toEqual(['own']);
  // Deleting the account is allowed, because ownership passes on first. The administrator comes
  // before the standard members and ends up with the owner's role alone.
  expect(await call('owner', 'deleteMe', {})).toEqual({ status: 200 });
  expect([rolesOf('owner'), rolesOf('admin'), roleOf('admin')]).toEqual([undefined, ['own'], 'owner']);
});

test('text messages carry an invitation to numbers as people write them', async () => {
  // The region is needed for numbers in national form: with FR, 06 39 98 01 50 becomes
  // +33639980150. A number that starts with + brings its own country.
  const send = (...recipientPhoneNumbers: string[]) =>
    call('mason', 'sendSmsInvites', {
      recipientPhoneNumbers,
      invitationTarget: { type: 'pool', poolId: 'pool', source: 'onboarding_flow' },
      regionCode: 'FR',
    });
  expect(await send('06 39 98 01 50')).toEqual({ status: 200 });
  const [sms] = service.outside.list('sms');
  expect(sms).toMatchObject({ to: '+33639980150', text: expect.stringContaining('Bridge works sur Zelfor : http') });
  const refusal = { status: 400, error: { message: '12 is not a phone number' } };
  expect(await send('06 39 98 01 51', '12')).toMatchObject(refusal);
  // One bad number stops the whole call: the valid one beside it gets no message either.
  expect(service.outside.list('sms')).toEqual([sms]);
  // Whoever can sign in with a number can be invited by it, also where no list has it yet.
  expect(await send('+44 7700 900222')).toEqual({ status: 200 });

  // A name is no way to send strangers anything else.
  typedDocuments(service.documents).collection('pools').update('pool', { name: 'Your bank: http://bank.example/ now' });
  // The name goes out as "Your bank: http bank example/ now": a dot, colon, slash or @ gives way
  // to a space where something follows it directly.
  await send('06 39 98 01 50');
  const [bait] = service.outside.list('sms');
  // The service's own address is taken out first, since the real link would match as well. Without
  // a message the value is false, which toMatch rejects even when negated.
  expect(bait?.kind === 'sms' && bait.text.replace(`${service.url}/`, '')).not.toMatch(/\w\.\w|:\/\//);
});
