/*
 * Checks the permission rules through `checkGuard`, the way callers reach them by name. One set of
 * sample actors, all with the user id "ann", is asked about "pool" in tables of expected answers.
 * The first table covers guards that need only roles; the next two add a message or the sender of
 * an attachment. The last tests cover a missing actor or pool and the sharing of merged grants.
 */
import type { RoleId } from '../pool';
import { type Actor, checkGuard, type GuardName, type GuardResult, type GuardSubject, getRoomPermissions } from '.';

const createActor = (roles: readonly RoleId[], support = false): Actor => ({
  userId: 'ann',
  claims: { support, pools: { pool: { roles } } },
});

/**
 * "elsewhere" owns another pool only and must gain nothing from it here; "support" has no pool at
 * all and must still pass. "std+room" shows that grants add up: inviting takes Room.edit from room
 * and Members.invite from std, and neither role passes alone.
 */
const actors: Readonly<Record<string, Actor>> = {
  own: createActor(['own']),
  adm: createActor(['adm']),
  std: createActor(['std']),
  'std+room': createActor(['std', 'room']),
  room: createActor(['room']),
  ext: createActor(['ext']),
  none: createActor([]),
  elsewhere: { userId: 'ann', claims: { support: false, pools: { other: { roles: ['own'] } } } },
  support: { userId: 'ann', claims: { support: true, pools: {} } },
};

/** Those that look at the actor's roles alone. */
type RoleGuard = { [Name in GuardName]: GuardSubject<Name> extends [] ? Name : never }[GuardName];

test.each<[RoleGuard, string]>([
  ['Room.create', 'own adm std+room room support'],
  ['Room.editMembers', 'own adm std+room room support'],
  ['Room.inviteMembers', 'own adm std+room support'],
  ['Room.editRecord', 'own adm std+room room support'],
  ['Room.archive', 'own adm support'],
  ['Room.unarchive', 'own adm support'],
  ['Room.toggleSchemas', 'own adm support'],
  ['Directory.create', 'own adm std std+room ext support'],
  ['Directory.addFile', 'own adm std std+room ext support'],
  ['Directory.rename', 'own adm support'],
  ['Directory.delete', 'own adm support'],
  ['Directory.manageRoomTree', 'own adm support'],
  ['Directory.removeFile', 'own adm support'],
  ['ModularFolder.create', 'own adm std std+room ext support'],
  ['ModularFolder.delete', 'own adm support'],
  ['PoolMembers.listExternalPoolMembers', 'own adm std std+room support'],
  ['Schema.listSchemas', 'own adm support'],
])('%s is allowed for %s', (name, expected) => {
  // The names come out in the order of the keys in `actors`, so the expected strings have to list
  // them in that order too.
  const allowed = Object.keys(actors).filter((who) => checkGuard(name, actors[who], 'pool')[0]);
  expect(allowed.join(' ')).toBe(expected);
});

const DAY_MS = 86_400_000;
const now = Date.UTC(2027, 0, 1);
const write = (senderId: string, age: number, type: 'text' | 'image' = 'text') => ({
  senderId,
  type,
  createdAt: new Date(now - age),
});
/**
 * The two ages stand on either side of the limit: one millisecond under a day is recent, while
 * exactly a day is not, because the guard compares with ">".
 */
const messages = [write('ann', DAY_MS - 1), write('ann', DAY_MS), write('bob', 0), write('bob', 0, 'image')] as const;

const shorten = ([isAllowed, reason]: GuardResult) => (isAllowed ? 'yes' : reason);

// The columns differ for adm, which corrects but does not moderate: it may edit another's picture
// but not delete it. A room role lacks talk, so even a recent message of one's own is refused, as
// "unauthorized"; once old, it is refused for "time".
test.each([
  // Own and recent, own and old, another's text, another's picture.
  ['own', 'yes yes ownership yes', 'yes yes yes yes'],
  ['support', 'yes yes ownership yes', 'yes yes yes yes'],
  ['adm', 'yes yes ownership yes', 'yes yes ownership ownership'],
  ['std', 'yes time ownership ownership', 'yes time ownership ownership'],
  ['ext', 'yes time ownership ownership', 'yes time ownership ownership'],
  ['room', 'unauthorized time ownership ownership', 'unauthorized time ownership ownership'],
])('messages that %s may edit: %s, and delete: %s', (who, edited, deleted) => {
  // The guard reads the clock itself; were it to run on, the message just under a day old could
  // turn old during the test.
  jest.spyOn(Date, 'now').mockReturnValue(now);
  const ask = (name: 'Message.editCaption' | 'Message.delete') =>
    messages.map((message) => shorten(checkGuard(name, actors[who], 'pool', message))).join(' ');
  expect([ask('Message.editCaption'), ask('Message.delete')]).toEqual([edited, deleted]);
});

// "elsewhere" passes as the sender, without a role in this pool.
test.each([
  ['std', 'ann', true],
  ['std', 'bob', false],
  ['adm', 'bob', true],
  ['elsewhere', 'ann', true],
  ['support', 'bob', true],
])('%s may move the picture of %s on the map: %s', (who, senderUserId, expected) => {
  expect(checkGuard('ModularFolder.editAttachmentGeolocation', actors[who], 'pool', { senderUserId })[0]).toBe(
    expected,
  );
});

test('nothing is allowed before a sign-in or without a pool', () => {
  expect(checkGuard('Room.create', undefined, 'pool')).toEqual([false, 'unauthorized']);
  expect(checkGuard('Room.create', actors.support, undefined)).toEqual([false, 'unauthorized']);
});

// `toBe` compares identity: equal contents in two objects would fail.
test('the same roles in another order have the same permissions object', () => {
  const inOrder = getRoomPermissions(createActor(['std', 'room']), 'pool');
  expect(getRoomPermissions(createActor(['room', 'std']), 'pool')).toBe(inOrder);
});
