/*
 * Runs the reading operations against a real back end, through a network that the tests can cut,
 * delay and restore. One set of documents is made before all tests, and each read is reduced to
 * ids so that a whole answer fits into a short string. The first three tests compare exact answers
 * for an owner, a guest and a stranger; the later ones write documents or disturb the network.
 * Back end, sign-in and modules are shared, so the order of the tests matters: what a later test
 * writes would change the lists that the first ones expect.
 */
import { type BackEnd, startBackEnd } from '../../../../testing/backEnd';
import { eventually } from '../../../../testing/eventually';
import { makeDocuments } from '../../../../testing/makeDocuments';
import { type Network, startNetwork } from '../../../../testing/network';
import { nullId } from '../../runtime/helpers';
import { HttpError } from '../errors';
import type { RawSection, RawUser, Stored } from '../raw';

let backEnd: BackEnd;
let network: Network;
/**
 * Only the types are imported up here. The modules themselves are required in beforeAll, once the
 * address of the back end is set.
 */
let identity: typeof import('platform/identity').identity;
let Firestore: typeof import('.').Firestore;
let FirestorePoolMemberPreview: typeof import('.').FirestorePoolMemberPreview;

/**
 * The messages of the site lie between these two: first at eight, photo, film and odd one, two and
 * three milliseconds later, last at nine. No two share a time, so their order is certain.
 */
const eight = new Date('2027-03-01T08:00:00Z');
const nine = new Date('2027-03-01T09:00:00Z');
const section: Stored<RawSection> = {
  elementType: 'section',
  key: 'root',
  reportKey: 'root',
  index: 0,
  name: '',
  color: '#ffffff',
  elements: {},
};
const condition = { type: 'composite', operator: 'and', conditions: [] } as const;
const file = { filename: 'level.kml', downloadUrl: 'http://127.0.0.1/level.kml' };
/** More than fit into one query. */
const otherPoolIds = Array.from({ length: 12 }, (_, index) => `pool-${index}`);

beforeAll(async () => {
  backEnd = await startBackEnd();
  network = await startNetwork(backEnd.url);
  // Has to come before the two requires below, so that whatever the modules read of it while
  // loading is the address of the network and not that of the back end behind it. Otherwise
  // cutting the network would cut nothing.
  process.env.EXPO_PUBLIC_BACK_END = network.url;
  ({ identity } = require('platform/identity'));
  ({ Firestore, FirestorePoolMemberPreview } = require('.'));

  await makeDocuments(backEnd, (make, { collection }) => {
    const poolId = 'pool';
    for (const id of [poolId, 'elsewhere', ...otherPoolIds]) make.makePool({ id, name: `The ${id}` });
    // Anna owns the pool and the twelve others, but not "elsewhere", where only the stranger
    // belongs.
    const pools = Object.fromEntries([poolId, ...otherPoolIds].map((id) => [id, 'owner'] as const));
    make.makeUser({ id: 'anna', username: 'Anna', pools });
    make.makeUser({ id: 'guest', username: 'Gus', pools: { pool: 'external' } });
    make.makeUser({ id: 'stranger', username: 'Stan', pools: { elsewhere: 'owner' } });

    make.makeSchema({ id: 'defects', poolId });
    // Visibility and membership are crossed on purpose: Anna finds the attic without being a
    // member, because it is open to the pool, while the guest, who is external, doesn't find the
    // yard. The site is open to its members alone.
    make.makeRoom({ id: 'attic', poolId, memberIds: ['guest'], visibility: 'pool', createdAt: eight });
    make.makeRoom({ id: 'yard', poolId, memberIds: ['anna'], visibility: 'pool', createdAt: eight });
    make.makeRoom({ id: 'site', poolId, memberIds: ['anna', 'guest'], createdAt: eight });
    // The photo carries the optimistic id and the record that several reads look for. The event of
    // "odd" is of a kind that the app doesn't know: reads that answer finished messages leave it
    // out, yet it still counts as a document in the pages and can serve as a cursor.
    make.makeMessages('site', [
      { id: 'first', senderId: 'anna', createdAt: eight },
      {
        id: 'photo',
        optimisticId: 'taken',
        senderId: 'guest',
        type: 'image',
        createdAt: new Date(eight.getTime() + 1),
        modularObjects: { defects: { isFlagged: true, modularFolders: { leak: true } } },
      },
      { id: 'film', senderId: 'guest', type: 'video', createdAt: new Date(eight.getTime() + 2) },
      { id: 'odd', type: 'log', event: { type: 'fromTheFuture' } as never, createdAt: new Date(eight.getTime() + 3) },
      { id: 'last', senderId: 'guest', createdAt: nine },
    ]);
    make.makeDirectory({ id: 'plans', roomId: 'site', messageIds: ['photo', 'film'] });
    // The crack lies in a room that is open to the pool and the leak in one that isn't. So Anna
    // gets "crack leak" as what she may see, but "crack" alone as what the pool may see.
    make.makeRecord({ id: 'crack', roomId: 'yard', schemaId: 'defects' });
    make.makeRecord({ id: 'leak', roomId: 'site', schemaId: 'defects' });
    make.makeSchemaTemplate({ id: 'rounds', poolId, schemaId: 'defects' });
    make.makeReportTemplate({ id: 'report', poolId, schemaId: 'defects' });

    const dated = { createdAt: eight, updatedAt: eight };
    const ofSchema = { poolId, schemaId: 'defects', name: 'Mine' };
    collection('workflows').set('alarm', { ...ofSchema, ...dated, enabled: true, condition, actions: [] });
    collection('schemaViews').set('open', { ...ofSchema, filters: condition, formats: {} });
    collection('daxiumLinkDetails-1n').set(poolId, { forms: [{ id: 'visit@12', name: 'Visit' }] });
    collection('forms').set('form', { poolId, type: 'kizeo', name: 'Safety', kizeo: { formId: '7' } });
    collection('mapOverlays-projection-38').set('level', { poolId, name: 'Level 1', file, updatedAt: eight });
    collection('identityProviders').set('oidc.acme', { id: 'oidc.acme', name: 'Acme' });
    collection('companies-projection-1n').set('acme', { name: 'Acme', color: '#000000' });
    collection('poolAiDirectorySettings-projection-1n').set(poolId, {
      categories: [{ id: 'permits', name: 'Permits' }],
    });
    collection('dummy').set('dummy', { name: 'Dummy', updatedAt: eight });
    const tag = { id: 'safety', name: 'Safety', language: 'en-GB', updatedAt: eight };
    collection('schemaLibraryTags-projection-1n').set('tags', { order: [tag] });
    // One schema for no company, one for Acme and one for another. A reader for Acme gets the
    // first two, and only the superadmin's list has all three.
    for (const companyId of [nullId, 'acme', 'other']) {
      collection('librarySchemas-projection-3n').set(`for-${companyId}`, {
        companyId,
        name: 'Ready-made',
        icon: 'unchecked',
        enabled: true,
        index: 0,
        language: 'en-GB',
        definition: section,
        presentation: { description: '' },
        updatedAt: eight,
      });
    }
  });
  for (const userId of ['anna', 'guest', 'stranger']) {
    await backEnd.createAccount({ userId, email: `${userId}@example.com` });
  }
}, 60_000);
afterAll(async () => {
  // In reverse order of the start, because the network passes its traffic on to the back end.
  await network.stop();
  await backEnd.stop();
});

const signIn = async (userId: string) => identity.signInWithCustomToken(await backEnd.customToken(userId));

/**
 * Taken from the object itself, so that a new operation doesn't compile until it has an entry both
 * in the calls below and in what the member expects.
 */
type Operation = keyof typeof Firestore;
type Found = (value: unknown) => void;

/** Maps are by id. */
const idsTo = (found: Found) => (entities: object) => found(Object.keys(entities));

/** One call of every operation, on behalf of the user who is signed in. */
const reads: Record<Operation, (found: Found, me: string) => (() => void) | Promise<void>> = {
  subscribeToRooms: (found, me) => Firestore.subscribeToRooms(me, 'pool', undefined, undefined, found),
  subscribeToUserRooms: (found, me) => Firestore.subscribeToUserRooms(me, 'pool', undefined, 1, found),
  // Resolves without a value. The call still matters, since it replaces the note that no answer
  // has come yet.
  untilRoomShows: (found) => Firestore.untilRoomShows('site').then(found),
  subscribeToRoom: (found) => Firestore.subscribeToRoom('site', found),
  subscribeToUserRoom: (found, userId) => Firestore.subscribeToUserRoom({ userId, roomId: 'site' }, found),
  fetchUserRoom: (found, userId) => Firestore.fetchUserRoom(userId, 'site').then(found),
  subscribeToRoomMembers: (found) => Firestore.subscribeToRoomMembers('site', found),
  getRooms: (found) => Firestore.getRooms(['yard', 'missing', 'site']).then(found),

  subscribeToCurrentUser: (found) => Firestore.subscribeToCurrentUser(found),
  subscribeToUserOnboardingState: (found, me) => Firestore.subscribeToUserOnboardingState(me, found),
  subscribeToUserPoolInfo: (found) => Firestore.subscribeToUserPoolInfo('pool', idsTo(found)),
  async getKeptPoolUsers(found) {
    // Brings both users onto the device first, because the next line finds only those that are
    // kept there.
    await Firestore.getUnknownUsers(['anna', 'guest']);
    idsTo(found)(await Firestore.getKeptPoolUsers('pool'));
  },
  // Ids that don't exist or that the user may not see are left out without an error: Anna gets
  // only the guest, and the stranger only themselves.
  getUnknownUsers: (found) => Firestore.getUnknownUsers(['stranger', 'missing', 'guest']).then(idsTo(found)),
  subscribeToUserPool: (found, me) => Firestore.subscribeToUserPool('pool', me, found),
  subscribeToUserUnreadPools: (found, me) => Firestore.subscribeToUserUnreadPools(me, found),

  subscribeToPool: (found) => Firestore.subscribeToPool('pool', found),
  subscribeToPoolAdmin: (found) => Firestore.subscribeToPoolAdmin('pool', found),
  getPool: (found) => Firestore.getPool('pool').then(found),
  // Fourteen ids take two queries of at most ten. The first asks for "missing" and pool-0 to
  // pool-8, the second for pool-9, pool-10, pool-11 and pool. Each answers in the order of the ids
  // as text, which is why the expected list ends with "pool pool-10 pool-11 pool-9".
  getPools: (found) => Firestore.getPools(['missing', ...otherPoolIds, 'pool']).then(found),
  getPoolByName: (found) => Firestore.getPoolByName('The pool').then(found),
  subscribeToKizeoForms: (found) => Firestore.subscribeToKizeoForms('pool', found),
  subscribeToDaxiumLinkDetails: (found) =>
    Firestore.subscribeToDaxiumLinkDetails('pool', (details) => found(details?.forms)),
  subscribeToMapOverlays: (found) => Firestore.subscribeToMapOverlays('pool', found),
  subscribeToAiDirectoryCategories: (found) => Firestore.subscribeToAiDirectoryCategories('pool', found),
  subscribeToIdentityProviders: (found) => Firestore.subscribeToIdentityProviders(found),
  subscribeToCompany: (found) => Firestore.subscribeToCompany('acme', found),
  subscribeToCompanies: (found) => Firestore.subscribeToCompanies(found),

  subscribeToSchemas: (found) => Firestore.subscribeToSchemas('pool', found),
  async getKeptSchemas(found) {
    // Waits until both schemas are there, "defects" and the "pool-rooms" that comes with the pool,
    // since a first call may bring fewer and the kept ones are read right after.
    await new Promise<void>((resolve) => {
      Firestore.subscribeToSchemas('pool', (schemas) => schemas.length > 1 && resolve());
    });
    found(await Firestore.getKeptSchemas('pool'));
  },
  subscribeToRoomSchema: (found) => Firestore.subscribeToRoomSchema('pool', found),
  subscribeToTemplates: (found) => Firestore.subscribeToTemplates('pool', found),
  subscribeToSchemaTemplates: (found) => Firestore.subscribeToSchemaTemplates('pool', found),
  subscribeToWorkflows: (found) => Firestore.subscribeToWorkflows('pool', found),
  subscribeToSchemaViews: (found) => Firestore.subscribeToSchemaViews('pool', found),
  // Spread into an array because summarise joins nothing else; without a whitelist the answer is
  // an empty text.
  subscribeToRoomSchemaVisibility: (found) =>
    Firestore.subscribeToRoomSchemaVisibility('site', ({ whitelist }) => found([...(whitelist ?? [])])),
  subscribeToSuperadminLibrarySchemas: (found) => Firestore.subscribeToSuperadminLibrarySchemas(found),
  subscribeToLibrarySchemas: (found) => Firestore.subscribeToLibrarySchemas('acme', found),
  subscribeToSchemaLibraryTags: (found) => Firestore.subscribeToSchemaLibraryTags(found),

  subscribeToRoomModularFolders: (found) =>
    Firestore.subscribeToRoomModularFolders('site', ({ modularFolders }) => found(modularFolders)),
  async getKeptModularFolders(found) {
    // An empty first answer doesn't count: the device has to hold the record before the kept ones
    // are asked for.
    await new Promise<void>((resolve) => {
      Firestore.subscribeToRoomModularFolders('site', ({ modularFolders }) => modularFolders.length > 0 && resolve());
    });
    found(await Firestore.getKeptModularFolders('site'));
  },
  fetchNewestModularFolders: (found) => Firestore.fetchNewestModularFolders('site', ['leak', 'missing']).then(found),
  subscribeToNamedModularFolders: (found) =>
    Firestore.subscribeToNamedModularFolders('site', ['leak', 'missing'], found),
  subscribeToUserVisibleModularFolders: (found, me) =>
    Firestore.subscribeToUserVisibleModularFolders('pool', me, found),
  subscribeToPoolVisibleModularFolders: (found) =>
    Firestore.subscribeToPoolVisibleModularFolders('pool', ['pool', 'administrator'], found),

  subscribeToMessages: (found, me) =>
    Firestore.subscribeToMessages(me, 'site', undefined, (readPage) => idsTo(found)(readPage().messages)),
  getUnknownMessages: (found, me) =>
    Firestore.getUnknownMessages(['photo', 'odd', 'missing'], 'site', me).then(idsTo(found)),
  fetchNamedMessages: (found, me) =>
    Firestore.fetchNamedMessages(['photo', 'odd', 'missing'], 'site', me).then(idsTo(found)),
  // Undefined both for a message that doesn't exist and for one that the user may not read, as the
  // stranger's test expects.
  fetchMessage: (found, me) => Firestore.fetchMessage('photo', me).then((read) => found(read?.message)),
  fetchSentMessageId: (found) => Firestore.fetchSentMessageId('site', 'taken').then(found),
  // The film has no record and the photo has "leak". The entry without one prints as nothing,
  // hence the space before "leak" in the expected text.
  fetchRecordIds: (found) => Firestore.fetchRecordIds(['photo', 'film'], 'site', 'defects').then(found),
  fetchRoomLastMessage: (found, me) => Firestore.fetchRoomLastMessage('site', me).then(found),
  fetchRoomLastMessages: (found, me) =>
    Firestore.fetchRoomLastMessages('site', 2, me).then(({ allDocs }) => found(allDocs)),
  fetchRoomFirstMessages: (found, me) =>
    Firestore.fetchRoomFirstMessages('site', 2, me).then(({ allDocs }) => found(allDocs)),
  async fetchKeptMessages(found, me) {
    // Fills the device with the same two messages that the next line then has to find there.
    await Firestore.fetchRoomLastMessages('site', 2, me);
    found((await Firestore.fetchKeptMessages('site', 2, me)).allDocs);
  },
  async fetchMessagesBefore(found, me) {
    // The snapshot of "odd" is the cursor. Going back from it gives "film photo", the nearest
    // first; going forward from the photo, as the next operation does, gives "film odd".
    const read = await Firestore.fetchMessage('odd', me);
    found(read && (await Firestore.fetchMessagesBefore('site', read.snapshot, 2, me)).allDocs);
  },
  async fetchMessageAfter(found, me) {
    const read = await Firestore.fetchMessage('photo', me);
    found(read && (await Firestore.fetchMessageAfter('site', read.snapshot, 2, me)).allDocs);
  },

  subscribeToMiniMedias: (found) => Firestore.subscribeToMiniMedias('site', found),
  subscribeToRoomDirectories: (found) => Firestore.subscribeToRoomDirectories('site', found),
  subscribeToDummies: (found) => Firestore.subscribeToDummies(found),
};

/** Ids tell enough of entities that have one. */
function summarise(found: unknown): unknown {
  // An empty list becomes an empty text, which keeps it apart from undefined, the answer for a
  // single entity that isn't there.
  if (Array.isArray(found)) return found.map(summarise).join(' ');
  // Object() turns null and undefined into an empty object, so that taking the fields apart can't
  // throw. A plain text has neither field and comes back as it is, as does an object such as the
  // one with only a notification filter.
  const { id, userId } = Object(found);
  return id ?? userId ?? found;
}

/**
 * Starts all the named operations at once for one user and waits until each has given the expected
 * answer. Earlier answers may differ, since each new one overwrites the one before.
 */
async function expectReads(userId: string, expected: Partial<Record<Operation, unknown>>): Promise<void> {
  await signIn(userId);
  const seen: typeof expected = {};
  const started = (Object.keys(expected) as Operation[]).map((name) => {
    // Needed where undefined is expected: toEqual treats a missing key like an undefined one, so
    // without this text an operation that never answers would pass.
    seen[name] = 'no answer yet';
    return reads[name]((found) => {
      seen[name] = summarise(found);
    }, userId);
  });
  // Documents may come one by one at first: from the cache, then from the back end.
  await eventually(() => expect(seen).toEqual(expected));
  // Subscriptions gave a function to stop them, single reads a promise that needs no end.
  for (const stop of started) if (typeof stop === 'function') stop();
}

test('a member reads the workspace', async () => {
  // The type demands an answer for every operation, so none can be added without being tried here.
  const everything: Record<Operation, unknown> = {
    subscribeToRooms: 'site yard attic',
    subscribeToUserRooms: 'yard',
    untilRoomShows: undefined,
    subscribeToRoom: 'site',
    subscribeToUserRoom: 'site',
    fetchUserRoom: 'site',
    subscribeToRoomMembers: 'anna guest',
    getRooms: 'yard site',
    subscribeToCurrentUser: 'anna',
    subscribeToUserOnboardingState: { shouldShowConversationOnboardingButton: false, shouldShowPoolOnboarding: false },
    subscribeToUserPoolInfo: 'anna guest',
    getKeptPoolUsers: 'anna guest',
    getUnknownUsers: 'guest',
    subscribeToUserPool: { notificationFilter: 'all' },
    subscribeToUserUnreadPools: 'anna',
    subscribeToPool: 'pool',
    subscribeToPoolAdmin: { poolId: 'pool', defaultDirectoryTree: [] },
    getPool: 'pool',
    getPools: 'pool-0 pool-1 pool-2 pool-3 pool-4 pool-5 pool-6 pool-7 pool-8 pool pool-10 pool-11 pool-9',
    getPoolByName: 'pool',
    subscribeToKizeoForms: 'form',
    subscribeToDaxiumLinkDetails: 'visit@12',
    subscribeToMapOverlays: 'level',
    subscribeToAiDirectoryCategories: 'permits',
    subscribeToIdentityProviders: 'oidc.acme',
    subscribeToCompany: 'acme',
    subscribeToCompanies: 'acme',
    subscribeToSchemas: 'defects pool-rooms',
    getKeptSchemas: 'defects pool-rooms',
    subscribeToRoomSchema: 'pool-rooms',
    subscribeToTemplates: 'report',
    subscribeToSchemaTemplates: 'rounds',
    subscribeToWorkflows: 'alarm',
    subscribeToSchemaViews: 'open',
    subscribeToRoomSchemaVisibility: 'defects',
    subscribeToSuperadminLibrarySchemas: `for-${nullId} for-acme for-other`,
    subscribeToLibrarySchemas: `for-${nullId} for-acme`,
    subscribeToSchemaLibraryTags: 'safety',
    subscribeToRoomModularFolders: 'leak',
    getKeptModularFolders: 'leak',
    fetchNewestModularFolders: 'leak',
    subscribeToNamedModularFolders: 'leak',
    subscribeToUserVisibleModularFolders: 'crack leak',
    subscribeToPoolVisibleModularFolders: 'crack',
    subscribeToMessages: 'last film photo first',
    getUnknownMessages: 'photo',
    fetchNamedMessages: 'photo',
    fetchMessage: 'photo',
    fetchSentMessageId: 'photo',
    fetchRecordIds: ' leak',
    fetchRoomLastMessage: 'last',
    fetchRoomLastMessages: 'last odd',
    fetchRoomFirstMessages: 'first photo',
    fetchKeptMessages: 'last odd',
    fetchMessagesBefore: 'film photo',
    fetchMessageAfter: 'film odd',
    subscribeToMiniMedias: 'photo',
    subscribeToRoomDirectories: 'plans',
    subscribeToDummies: 'dummy',
  };
  await expectReads('anna', everything);
});

// Shows where a guest gets less than the owner: no yard, no overlays, none of the records that are
// visible to the pool, and pool settings without the default directories.
test('a guest reads what belongs to their rooms', () =>
  expectReads('guest', {
    subscribeToRooms: 'site attic',
    subscribeToPool: 'pool',
    subscribeToPoolAdmin: { poolId: 'pool' },
    subscribeToUserPoolInfo: 'anna guest',
    subscribeToSchemas: 'defects pool-rooms',
    subscribeToMapOverlays: '',
    subscribeToPoolVisibleModularFolders: '',
    fetchRoomLastMessage: 'last',
  }));

// What is refused still has to be answered, with an empty text for lists and undefined for single
// entities. A read that stayed silent or failed would keep its note and time out.
test('a stranger reads nothing of the workspace', () =>
  expectReads('stranger', {
    subscribeToRooms: '',
    subscribeToUserRoom: undefined,
    subscribeToRoomMembers: '',
    getRooms: '',
    subscribeToCurrentUser: 'stranger',
    subscribeToUserPoolInfo: '',
    getUnknownUsers: 'stranger',
    subscribeToPoolAdmin: { poolId: 'pool' },
    getPool: undefined,
    getPools: '',
    getPoolByName: undefined,
    subscribeToSchemas: '',
    subscribeToRoomModularFolders: '',
    getUnknownMessages: '',
    fetchNamedMessages: '',
    fetchMessage: undefined,
    fetchRoomLastMessage: undefined,
    subscribeToRoomDirectories: '',
  }));

test('subscriptions bring what changes', async () => {
  await signIn('anna');
  // Reads the document and writes it back with the new fields on top, so that the fields not named
  // here keep their values.
  const change = async (path: string, fields: object) =>
    backEnd.write(path, { ...(await backEnd.read(path)), ...fields });
  const calls: [texts: string, isFirst: boolean][] = [];
  // The start at eight is exclusive: "first" was made at just that time and is missing below.
  // "odd" is missing because it can't be read as a message.
  const stops = [
    Firestore.subscribeToMessages('anna', 'site', eight, (readPage, isFirst) => {
      const { messages } = readPage();
      calls.push([Object.keys(messages).join(' '), isFirst]);
    }),
  ];
  await eventually(() => expect(calls).toEqual([['last film photo', true]]));
  // One millisecond after nine puts the film ahead of "last". The next call brings the whole page
  // in its new order, not just the film, and no longer counts as the first.
  await change('messages-projection-2n/film', { updatedAt: new Date(nine.getTime() + 1) });
  await eventually(() => expect(calls.slice(1)).toEqual([['film last photo', false]]));

  let members: unknown;
  stops.push(
    FirestorePoolMemberPreview.poolmembers('pool', (found) => {
      members = found.map(({ userId, grade }) => [userId, grade]);
    }),
  );
  const owner = ['anna', 'owner'];
  await eventually(() => expect(members).toEqual([owner, ['guest', 'external']]));
  // The preview stays in the database; the flag alone takes the guest off the list.
  await change('poolMemberPreview-1n/pool@guest', { isCurrentMember: false });
  await eventually(() => expect(members).toEqual([owner]));
  for (const stop of stops) stop();
});

test('a new room is waited for until the documents have it', async () => {
  await signIn('anna');
  let isThere = false;
  const waiting = Firestore.untilRoomShows('shed').then(() => {
    isThere = true;
  });
  // A full round trip to the back end gives the waiting time to end too early, which the next line
  // would notice.
  await Firestore.getRooms(['shed']);
  expect(isThere).toBe(false);
  // A copy of the site has Anna among its members, so she may read the new room as soon as it
  // exists.
  await backEnd.write('rooms/shed', (await backEnd.read('rooms/site')) ?? {});
  await waiting;
});

test('a large workspace comes in pages, and nobody is lost between them', async () => {
  // Chosen to be more than one page. Sorted as text, citizen-10 comes before citizen-2, so both
  // sides of the comparisons below are sorted in the same way.
  const ids = Array.from({ length: 250 }, (_, number) => `citizen-${number}`);
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'city' });
    for (const id of ids) make.makeUser({ id, pools: { city: 'standard' }, createdAt: eight });
  });
  await backEnd.createAccount({ userId: 'citizen-0' });
  await signIn('citizen-0');
  // Whom the device knows already isn't taken for all.
  await Firestore.getUnknownUsers(['citizen-0']);
  let members: readonly string[] = [];
  // Collects every size at which the list was called whole. Ending with 250 alone proves that no
  // part was ever passed off as everybody.
  const wholeSizes = new Set<number>();
  const stop = Firestore.subscribeToUserPoolInfo('city', (users, isWhole) => {
    members = Object.keys(users).sort();
    if (isWhole) wholeSizes.add(members.length);
  });
  await eventually(() => expect([members, [...wholeSizes]]).toEqual([ids.toSorted(), [250]]), 15_000);

  const change = async (id: string, inPools: NonNullable<Stored<RawUser>['inPools']>) =>
    backEnd.write(`users/${id}`, { ...(await backEnd.read(`users/${id}`)), inPools });
  // The one comes before all others now, and the other is gone.
  await change('citizen-99', { city: { role: 'administrator', joinedAt: eight } });
  // Without pools the user drops out. 249 members have to remain, citizen-99 among them, although
  // both changes shift the borders between the pages.
  await change('citizen-5', {});
  await eventually(() => expect(members).toEqual(ids.filter((id) => id !== 'citizen-5').sort()), 15_000);
  stop();
}, 40_000);

test('a gallery fills also where the database has no index for the newest photos', async () => {
  await signIn('anna');
  jest.spyOn(console, 'warn').mockImplementation();
  // Gives the same instance that the readers use, as it is loaded already, so replacing its method
  // reaches them too.
  const { documentDatabase }: typeof import('platform/documents') = require('platform/documents');
  // Kept before the spy takes its place; calling it through the object inside the mock would lead
  // back into the mock without end.
  const watchQuery = documentDatabase.watchQuery;
  jest.spyOn(documentDatabase, 'watchQuery').mockImplementation((query, listener) => {
    // Only queries with an order are refused. The photo can therefore arrive only through one
    // without an order, which is the way round that this test is about.
    if (!query.orders) return watchQuery(query, listener);
    // Comes after the function has returned, so that the caller already holds the means to stop
    // when the error reaches it.
    setTimeout(() => listener.error?.(new Error('The query requires an index')));
    return () => {};
  });
  let found: unknown;
  const stop = Firestore.subscribeToMiniMedias('site', (medias) => {
    found = summarise(medias);
  });
  await eventually(() => expect(found).toBe('photo'));
  stop();
  // Otherwise ordered queries would go on failing in the tests below.
  jest.restoreAllMocks();
});

test('records known from before come again when the back end has confirmed them', async () => {
  await signIn('anna');
  // The rounds depend on each other: the first finds nothing kept and hears from the network
  // alone, and what it leaves on the device is what the second gets at once, before the
  // confirmation.
  for (const expected of [['network'], ['cache', 'network']]) {
    const sources: string[] = [];
    const stop = Firestore.subscribeToRoomModularFolders('site', ({ source }) => sources.push(source));
    await eventually(() => expect(sources).toEqual(expected));
    stop();
  }
});

test('what nobody can tell without network is not taken for missing, and comes with the network', async () => {
  await signIn('stranger');
  network.cut();
  const seen: Record<string, unknown> = {};
  // Writes down "nothing" for an undefined answer, because toEqual couldn't tell that from no
  // answer at all, and this difference is what the test is about.
  const note = (name: string) => (value: unknown) => {
    seen[name] = summarise(value) ?? 'nothing';
  };
  const stops = [
    Firestore.subscribeToCurrentUser(note('user')),
    Firestore.subscribeToUserOnboardingState('stranger', note('onboarding')),
    Firestore.subscribeToUserOnboardingState('nobody', note('missing')),
    Firestore.subscribeToDummies(note('dummies')),
  ];
  // Not awaited, since it can't finish before the network is back.
  void Firestore.getUnknownUsers(['stranger', 'nobody']).then(idsTo(note('users')));
  // Of a list the device may know a part.
  await eventually(() => expect(seen).toEqual({ dummies: '' }), 15_000);

  // Now each open question gets its answer without being asked again: the unknown user's state is
  // "nothing", and the unknown id is absent from the users.
  network.restore();
  const onboarding = expect.objectContaining({ shouldShowPoolOnboarding: false });
  await eventually(
    () =>
      expect(seen).toEqual({ user: 'stranger', onboarding, missing: 'nothing', dummies: 'dummy', users: 'stranger' }),
    15_000,
  );
  for (const stop of stops) stop();
});

test('the end of the sign-in says nothing of a message that is still looked for', async () => {
  // Half a second keeps the search under way while the sign-out below happens. Nobody signs in
  // here, so the stranger of the test before is the one who leaves.
  network.delay(500);
  // Left running on purpose. A failure becomes true or false, depending on whether it is worth
  // another try, while a search that ended normally would give an id or undefined and so fail the
  // check for true.
  const search = Firestore.fetchSentMessageId('site', 'taken').catch(HttpError.isWorthRepeating);
  await identity.signOut();
  network.delay(0);
  expect(await search).toBe(true);
});
