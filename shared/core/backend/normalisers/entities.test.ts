/*
 * Checks how stored documents of many kinds become domain objects: users, pools, rooms, forms,
 * media, directories and dummies. Each test builds deliberately incomplete or odd raw data, passes
 * it through one or two normalisers and compares the result. What recurs is the reading rule they
 * share: a part that can't be read is left out, while its neighbours stay.
 */
import { roleIdsToGrade } from '../../domain/pool';
import { DirectoryCollection } from '../documents/directories';
import type { RawDirectory, RawDummy, RawForm, RawMiniMedia, RawPool, RawRoom, RawUser, RawUserRoom } from '../raw';
import { normalizeDummies, normalizeMiniMedias } from './media';
import { normalizeDefaultDirectoryTree, normalizeFirestoreForms, normalizePool } from './pools';
import type { Identified } from './reading';
import { normalizeFirestoreRoom, normalizeFirestoreUserRoom, normalizeRoomMember } from './rooms';
import { normalizeUsers } from './users';

// Jest lifts this call above the imports, so the normalisers load against an empty module in place
// of the platform's own.
jest.mock('platform/documents', () => ({}));

// Leaving a part out after an error logs a warning, and these tests provoke that on purpose; the
// mock keeps their output quiet.
beforeEach(() => jest.spyOn(console, 'warn').mockImplementation());

const epoch = new Date(0);
/**
 * Has the one method of a Firestore timestamp that these tests need. `timeAt(1)` becomes `new
 * Date(1000)`.
 */
const timeAt = (seconds: number) => ({ toDate: () => new Date(seconds * 1000) });

/** Documents may hold less than they should, or other things. */
const stored = <Raw>(id: string, data: unknown) => ({ id, data: () => data as Raw });

// Two levels of loss are told apart here. A job that is a string without a known form costs bob
// only his job, and the null pool costs anna only that pool, but the numeric job of `odd` removes
// the whole user. A missing role reads as `standard` and a missing joining time as the epoch.
test('users keep what can be read of them', () => {
  const users = normalizeUsers([
    stored<RawUser>('anna', { job: 'other:Crane driver', inPools: { a: { joinedAt: timeAt(1) }, b: null } }),
    stored<RawUser>('bob', { job: 'Crane driver', inPools: { a: { role: 'owner' } } }),
    stored<RawUser>('odd', { job: 7 }),
    stored<RawUser>('new', {}),
  ]);
  expect(users).toEqual({
    anna: { job: 'other:Crane driver', pools: { a: { role: 'standard', joinedAt: new Date(1000) } } },
    bob: { pools: { a: { role: 'owner', joinedAt: epoch } } },
    new: { pools: {} },
  });
});

// A missing or null time zone falls back to the one for the language, but an empty string counts
// as a value and is kept.
test.each<[{ language?: string; timeZone?: string | null }, string]>([
  [{ language: 'en-US' }, 'America/New_York'],
  [{ language: 'en-US', timeZone: 'Asia/Tokyo' }, 'Asia/Tokyo'],
  [{ language: 'pt-PT', timeZone: null }, 'Europe/Paris'],
  [{ timeZone: '' }, ''],
])('a pool with %j has the time zone "%s"', (data, timeZone) => {
  const pool = normalizePool('a', { ...data, identityProviderId: '' } as RawPool);
  // `toEqual` ignores properties that are undefined, so this also shows that the empty
  // `identityProviderId` isn't handed on as an empty string.
  expect(pool).toEqual({ id: 'a', poolLanguage: data.language, timeZone, companyInfos: {}, acquisitionInfos: {} });
});

// Ids join the positions on the way down with hyphens: C is the second child of the first
// directory, hence `0-1`. They depend on order alone, not on names.
test('default directories are named after their places', () => {
  const tree = [{ name: 'A', directories: [{ name: 'B' }, { name: 'C' }] }, { name: 'D' }];
  expect(normalizeDefaultDirectoryTree(tree)).toEqual([
    {
      id: '0',
      name: 'A',
      directories: [
        { id: '0-0', name: 'B' },
        { id: '0-1', name: 'C' },
      ],
    },
    { id: '1', name: 'D' },
  ]);
});

// The highest role decides, wherever it stands in the list. `room` adds no grade of its own, so
// alone it amounts to the same as having no roles at all.
test.each([
  [['std', 'own'], 'owner'],
  [['std', 'adm'], 'administrator'],
  [['room', 'std'], 'standard'],
  [['room'], 'external'],
  [undefined, 'external'],
] as const)('the roles %p amount to %s', (roles, grade) => {
  expect(roleIdsToGrade(roles)).toBe(grade);
});

// The rows take away one source at a time: first the room's own last event, then the time of its
// last message, and at last its creation at 1 s, which each row has.
test.each([
  [{ lastEventAt: timeAt(3), lastMessage: { createdAt: timeAt(2) } }, 3],
  [{ lastMessage: { createdAt: timeAt(2) } }, 2],
  [{}, 1],
])('a room stored with %j had its last event after %d s', (data, seconds) => {
  const room = normalizeFirestoreRoom('site', { ...data, createdAt: timeAt(1), type: 'external' } as RawRoom);
  // The stored type `external` comes out as `default`, and a room without an archive flag counts
  // as not archived.
  expect(room).toMatchObject({ type: 'default', isArchivedForAll: false, lastEventAt: new Date(seconds * 1000) });
});

test('a newcomer has read nothing: for themselves since the epoch, for others at no time', () => {
  const userRoom = { userId: 'anna', roomId: 'site' } as RawUserRoom;
  // Both times must be real dates here although the document holds neither, so the epoch stands in
  // for them.
  expect(normalizeFirestoreUserRoom(userRoom)).toEqual({
    id: 'site',
    lastEventAt: epoch,
    lastReadMessageCreatedAt: epoch,
  });
  // The same document read as a member gains no dates: the absence of a reading time has to stay
  // visible.
  expect(normalizeRoomMember(userRoom)).toEqual(userRoom);
});

// `b` is turned away by its type. `c` has the right type but no `kizeo` object, so reading its
// form id throws, and the list reader drops that form alone.
test('only forms of the app that is known are listed', () => {
  const forms = [
    stored<RawForm>('a', { type: 'kizeo', name: 'Safety', kizeo: { formId: '7' } }),
    stored<RawForm>('b', { type: 'other', name: 'Safety' }),
    stored<RawForm>('c', { type: 'kizeo' }),
  ];
  expect(normalizeFirestoreForms(forms)).toEqual([{ id: 'a', type: 'kizeo', name: 'Safety', kizeoFormId: '7' }]);
});

// One set of files goes through both readers, since they differ in two ways: the gallery skips the
// video that the directory keeps, and the gallery takes ids from the documents where the directory
// takes them from the messages. Neither knows a hologram.
test('galleries leave videos out, directories only what they do not know', () => {
  const downloadUrl = 'http://127.0.0.1/file';
  const files = [
    { messageId: 'm1', type: 'image', preview: { downloadUrl } },
    { messageId: 'm2', type: 'video' },
    { messageId: 'm3', type: 'hologram' },
    { messageId: 'm4', type: 'document', downloadUrl },
  ];
  const prepared = 'http://localhost/file';
  // The ids 0 and 3 show that the survivors keep their own ids and order; nothing is renumbered
  // after the two omissions.
  expect(normalizeMiniMedias(files.map((file, index) => stored<RawMiniMedia>(`${index}`, file)))).toMatchObject([
    { id: '0', messageId: 'm1', preview: { downloadUrl: prepared } },
    { id: '3', messageId: 'm4', downloadUrl: prepared },
  ]);
  const directory = new DirectoryCollection().normalize('plans', { files } as unknown as RawDirectory);
  expect(directory.files).toMatchObject([
    { id: 'm1', isMiniMedia: true, preview: { downloadUrl: prepared } },
    { id: 'm2', type: 'video' },
    { id: 'm4', downloadUrl: prepared },
  ]);
});

// The second file fails for its unknown type and the third for its missing original. The empty
// address of the first is no reason to drop it.
test('a dummy keeps the files that can be read', () => {
  const original = { filename: 'a.pdf', downloadUrl: '' };
  const files = [{ id: 'a', type: 'document', original }, { type: 'hologram', original }, { type: 'image' }];
  const [dummy] = normalizeDummies([{ id: 'd', name: 'Dummy', files } as unknown as Identified<RawDummy>]);
  expect(dummy?.files.map(({ id }) => id)).toEqual(['a']);
});
