/*
 * Runs the operations through the real store, reducers and task manager, with platform services,
 * translations and back-end calls replaced by mocks. A test usually dispatches actions, looks at
 * what the selectors show at once, then lets run() work through the queue and checks the calls in
 * mockCall and what is left. Store and task manager are shared by all tests, so beforeEach empties
 * the storage, signs in afresh and returns mockCall to failing for want of a network. An edit's
 * answer alone doesn't end its local change; receive() has to bring a record that is recent
 * enough.
 */
import 'fake-indexeddb/auto';
import { files } from 'platform/files';
import { storage } from 'platform/storage';
import { HttpError, NetworkError } from '../../../backend/errors';
import { makeModularFolder } from '../../../domain/record/testRecord';
import type { ModularFolder, ModularRecordProperties, ModularRecordProperty } from '../../../domain/record/types';
import { makeColumn, makeFolderSchema } from '../../../domain/schema/testSchema';
import { ModernFileHelper } from '../../../files';
import { offlineReduxBundle } from '../../../offline/offlineReduxBundle';
import { settle, type TestStorage } from '../../../offline/testStorage';
import { getStore, injectReducer, injectSaga } from '../../../runtime/store';
import { makeFileMessage } from '../../message/testMessages';
import { MessageDataStateActions, messageDataReducer } from '../../messageData';
import { OfflineSchemaStateActions, schemaReducers } from '../../schema';
import { UserActions, userReducers } from '../../user';
import {
  OfflineModularFolderActions as Actions,
  ModularFolderOfflineFeature,
  type ModularFolderSlice,
  modularFolderReducers,
  OfflineModularFolderSelectors as Selectors,
  OfflineModularFolderStateActions as StateActions,
} from '..';
import { generateDeterministicId, splitPropertiesForNetwork } from './create';

jest.mock('platform/identity', () => ({
  identity: {
    currentIdentity: () => ({ uid: 'anna' }),
    onIdentityChange: (report: (user: null) => void) => report(null),
  },
}));
jest.mock('platform/network', () => ({ reachability: { onReport() {} } }));
// Jest moves these calls above the imports, so the factory fetches TestStorage itself instead of
// relying on an imported name.
jest.mock('platform/storage', () => ({
  storage: new (jest.requireActual('../../../offline/testStorage').TestStorage)(),
}));
// Makes texts predictable: the key modularFolderCopy with the title Roof reads modularFolderCopy
// Roof.
jest.mock('../../../localisation', () => ({
  i18n: { t: (key: string, values: object = {}) => [key, ...Object.values(values)].join(' ') },
}));
type Payload = Record<string, unknown> & { requestId: string };
/**
 * The prefix mock matters: Jest's Babel plugin lets a hoisted factory refer to an outside variable
 * if its name begins so. The factory below reads it when a call is made, by which time it has been
 * set.
 */
const mockCall = jest.fn<Promise<unknown>, [name: string, payload: Payload]>();
jest.mock('../../../backend/callApi', () => {
  const call = (name: string) => async (payload: Payload) => ({ data: await mockCall(name, payload) });
  // Calls that post a form are recorded by the JSON in its data field; files in the form don't
  // show up in mockCall.
  const post = (name: string) => async (form: FormData) => ({
    data: await mockCall(name, JSON.parse(String(form.get('data')))),
  });
  return { httpsCallable: call, httpsCallableUnprefixed: call, httpsCallableRaw: post };
});

const store = getStore<ModularFolderSlice>();
const { taskManager } = ModularFolderOfflineFeature;
const at = new Date('2024-05-02T08:00:00Z');
/**
 * A date as text, the way JSON carries it. Tests that receive a record with the same updatedAt hit
 * exactly this time.
 */
const answer = { updatedAt: at.toISOString() };
const noNetwork = new NetworkError('No network', { path: '', elapsedDurationMs: 0, cause: undefined });
const text = (value: string) => ({ columnType: 'shortText', value }) as const;
const show = (id: string) => Selectors.select(id)(store.getState());
const titleOf = (id: string) => show(id)?.properties.title?.value;
/**
 * Counts attempts, not successes: a call that was rejected is in the list, too.
 */
const sent = (name: string) => mockCall.mock.calls.flatMap(([called, payload]) => (called === name ? [payload] : []));
/**
 * The result is left out altogether when there is none, for createBatch tells by details.result
 * whether the back end repeats its ids.
 */
const refuseRepeated = (result?: unknown) =>
  new HttpError(409, 'Again', { code: 'DUPLICATE_REQUEST', ...(result !== undefined && { result }) });

/**
 * Stands for a full answer from the back end: a record that an earlier call had and this one lacks
 * counts as deleted.
 */
async function receive(...records: (Partial<ModularFolder> & { id: string })[]) {
  store.dispatch(StateActions.receive(Object.fromEntries(records.map((one) => [one.id, makeModularFolder(one)]))));
  await settle();
}
async function run() {
  await taskManager.execute();
  await settle();
}

beforeAll(() => {
  jest.spyOn(console, 'log').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
  injectReducer('user', userReducers);
  injectReducer('schema', schemaReducers);
  injectReducer('messageData', messageDataReducer);
  injectReducer('modularFolders', modularFolderReducers);
  offlineReduxBundle.inject(store.getState, injectReducer, injectSaga);
});
beforeEach(async () => {
  (storage as unknown as TestStorage).texts.clear();
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  store.dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid: 'anna', email: null, phoneNumber: null } }));
  const creator = makeColumn('by', { type: 'automatedCreatedBy' });
  // The first schema has the helper's default id, schema, and a plain title; the second one
  // numbers its titles.
  const schemas = [
    makeFolderSchema([makeColumn('title'), creator]),
    makeFolderSchema([makeColumn('title', { type: 'automatedAutoIncrement', prefix: 'T-' })], { id: 'numbered' }),
  ];
  store.dispatch(OfflineSchemaStateActions.receive(Object.fromEntries(schemas.map((schema) => [schema.id, schema]))));
  // mockReset also drops answers queued with the Once variants, which would otherwise reach the
  // next test. Until a test sets its own answer, calls fail and tasks stay queued.
  mockCall.mockReset().mockRejectedValue(noNetwork);
  await settle();
});

describe('new records', () => {
  const ofSize = (size: number): ModularRecordProperties =>
    Object.fromEntries(Array.from({ length: size }, (_, key) => [`${key}`, text('')]));

  // Sizes in, batches out. With 40, 40 and 30 the count goes 40, 80, 110; the last exceeds 100, so
  // a new batch begins with 30. Exactly 100 still fits, and 150 goes alone because an empty batch
  // is never closed.
  test.each([
    [[0], [[0]]],
    [
      [60, 60, 60],
      [[60], [60], [60]],
    ],
    [
      [40, 40, 30],
      [[40, 40], [30]],
    ],
    [[50, 50], [[50, 50]]],
    [
      [150, 1],
      [[150], [1]],
    ],
    [[], []],
  ])('with %j values travel as %j', (sizes, batches) => {
    const split = splitPropertiesForNetwork(sizes.map(ofSize));
    expect(split.map((batch) => batch.map((properties) => Object.keys(properties).length))).toEqual(batches);
  });

  test('have requests of their own in every batch, the same ones on every run', () => {
    const ids = Array.from({ length: 300 }, (_, index) => generateDeterministicId('0b9a-17', index));
    // Up to index 99 the last two characters of the task id are replaced, so 0b9a-17 gives
    // 0b9a-99; index 100 gives 0b9a-17-100. The set shows that the two forms don't collide.
    expect([ids[0], ids[99], new Set(ids).size]).toEqual(['0b9a-00', '0b9a-99', 300]);
  });

  test('show with the title and the creator that the back end is going to give them', async () => {
    const { payload } = Actions.create({
      roomId: 'site',
      schemaId: 'schema',
      properties: [{}, { title: text('Own') }],
    });
    store.dispatch(Actions.create(payload));
    const records = Object.values(Selectors.selectDetails(store.getState()).created);
    expect(records.map(({ properties }) => properties.title?.value)).toEqual(['Visit #42', 'Own']);
    expect(records[0]).toMatchObject({
      poolId: 'pool',
      index: -1,
      incrementalId: -1,
      pendingOptimisticOperations: 1,
      properties: { by: { columnType: 'automatedCreatedBy', value: ['anna'] } },
    });
  });

  test.each([
    ['repeats it', ['server-0'], 'server-0'],
    ['does not repeat it', undefined, undefined],
  ])('keep their own edits when an answer got lost and the back end %s', async (_, repeated, firstId) => {
    const folders = [ofSize(60), ofSize(60), ofSize(60)];
    const creation = Actions.create({ roomId: 'site', schemaId: 'schema', properties: folders });
    const [first = '', second = '', third = ''] = creation.payload.ids;
    store.dispatch(creation);
    store.dispatch(Actions.edit({ editions: [{ id: third, properties: [['title', text('Third')]] }] }));
    // Whatever the dispatches set going must be over by now: the next call to come takes the first
    // of the answers queued below.
    await settle();

    // The first batch was served, the second one was answered as well, the third one never arrived.
    mockCall.mockRejectedValueOnce(refuseRepeated(repeated)).mockResolvedValueOnce(['server-1']);
    // The third batch meets the default rejection, so the task fails as a whole, but once has kept
    // the results of the first two.
    await run();
    mockCall.mockReset().mockResolvedValueOnce(['server-2']).mockResolvedValue(answer);
    await run();

    // The first two batches aren't sent again. The edit follows after the creation and goes to
    // server-2, the third id, which shows that the ids kept their places.
    expect(sent('addModularFolders')).toHaveLength(1);
    expect(sent('editModularFolders')).toMatchObject([{ editions: [{ folderId: 'server-2' }] }]);
    const ids = [first, second, third].map((id) => offlineReduxBundle.selectCorrespondingId(id)(store.getState()));
    // Where the back end doesn't repeat its answer, the first id stays unknown, and the selector
    // returns the local one.
    expect(ids).toEqual([firstId ?? first, 'server-1', 'server-2']);
    expect(titleOf(third)).toBe('Third');
  });
});

describe('an edit', () => {
  test('counts its values, passes records over that are gone, and leaves once it was received', async () => {
    await receive({ id: 'a' });
    const properties = [
      ['title', text('Roof')],
      ['note', text('Wet')],
    ] as const;
    store.dispatch(
      Actions.edit({
        editions: [
          { id: 'a', properties },
          { id: 'gone', properties },
        ],
      }),
    );
    // Two values in one edition count as two pending operations.
    expect(show('a')).toMatchObject({ pendingOptimisticOperations: 2, properties: { note: { updatedBy: 'anna' } } });
    expect(show('gone')).toBeUndefined();

    mockCall.mockResolvedValue(answer);
    await run();
    const [call] = sent('editModularFolders');
    // The edition for the missing record travels as well; it was passed over in the local state
    // alone.
    expect(call?.editions).toEqual(
      ['a', 'gone'].map((folderId) => ({ folderId, properties: properties.map(([key, value]) => [key, value]) })),
    );
    // The answer has come but no record with it, so the change still lies on top.
    expect(show('a')?.pendingOptimisticOperations).toBe(2);
    await receive({ id: 'a', updatedAt: at });
    // An updatedAt equal to the answer's is recent enough. The received title, a, shows through
    // because nothing covers it any more.
    expect([titleOf('a'), show('a')?.pendingOptimisticOperations]).toEqual(['a', undefined]);
  });

  test('lies over what a colleague has changed in the same record meanwhile', async () => {
    await receive({ id: 'a' });
    store.dispatch(Actions.edit({ editions: [{ id: 'a', properties: [['note', text('Wet')]] }] }));
    await receive({ id: 'a', updatedAt: at, properties: { title: text('Theirs'), note: text('Dry') } });
    expect([titleOf('a'), show('a')?.properties.note?.value]).toEqual(['Theirs', 'Wet']);
  });

  test('moves the record on the map at once, and away from it', async () => {
    const schema = makeFolderSchema([
      makeColumn('where', { type: 'geolocation' }),
      makeColumn('to', { type: 'geolocation' }),
    ]);
    store.dispatch(OfflineSchemaStateActions.receive({ [schema.id]: schema }));
    await receive({ id: 'a' });
    const move = (key: string, latitude?: number) => {
      const value = latitude === undefined ? undefined : { coords: { latitude, longitude: 3 } };
      store.dispatch(
        Actions.edit({ editions: [{ id: 'a', properties: [[key, { columnType: 'geolocation', value }]] }] }),
      );
      return show('a')?.geolocation?.coords.latitude;
    };
    // The moves build on each other from left to right. Only where, the first geolocation column,
    // sets the place of the record: 50, still 50 after to has got 10, and none once where is
    // emptied.
    expect([move('where', 50), move('to', 10), move('where')]).toEqual([50, 50, undefined]);
  });

  test('of several records is not lost with the one that a colleague has deleted', async () => {
    await receive({ id: 'a' }, { id: 'b' }, { id: 'c' });
    const editions = ['a', 'b', 'c'].map((id) => ({ id, properties: [['title', text('New')]] as const }));
    mockCall.mockImplementation(async (_, { editions }) => {
      const ids = (editions as { folderId: string }[]).map(({ folderId }) => folderId);
      if (ids.includes('b')) throw new HttpError(404, 'No such record');
      return answer;
    });
    store.dispatch(Actions.edit({ editions }));
    await run();
    const served = sent('editModularFolders').map(({ editions }) => (editions as { folderId: string }[]).length);
    // One call with all three, then one for each record. The 404 for b doesn't stop c from being
    // tried, and the refused task isn't kept.
    expect(served).toEqual([3, 1, 1, 1]);
    expect(await taskManager.getQueue()).toEqual([]);
  });

  test('names records that were made offline by the ids that the back end has given them', async () => {
    const creation = Actions.create({ roomId: 'site', schemaId: 'schema', properties: [{}] });
    const [id = ''] = creation.payload.ids;
    store.dispatch(creation);
    await receive({ id: 'a' });
    store.dispatch(
      Actions.edit({ editions: [{ id: 'a', properties: [['see', { columnType: 'join', value: [id] }]] }] }),
    );
    store.dispatch(Actions.reorder({ roomId: 'site', modularFolderId: id, reorderedIds: { [id]: 0, a: 1 } }));
    expect([show(id)?.index, show('a')?.index]).toEqual([0, 1]);
    mockCall.mockImplementation(async (name) => (name === 'addModularFolders' ? ['server'] : answer));
    await run();
    expect(sent('editModularFolders')).toMatchObject([
      { editions: [{ properties: [['see', { value: ['server'] }]] }] },
    ]);
    // Both payloads named the local id when they were queued. There is no afterId, since the
    // record was moved to the first place.
    expect(sent('reorderModularFolder')).toEqual([{ roomId: 'site', folderId: 'server', afterId: undefined }]);
  });
});

test('records stand as the back end has them, also when a colleague deletes the one that was just moved', async () => {
  await receive({ id: 'a', index: 0 }, { id: 'b', index: 1 }, { id: 'moved', index: 2 });
  store.dispatch(Actions.reorder({ roomId: 'site', modularFolderId: 'moved', reorderedIds: { moved: 0, a: 1, b: 2 } }));
  mockCall.mockResolvedValue(answer);
  await run();
  expect([show('a')?.index, show('b')?.index]).toEqual([1, 2]);
  // The moved record is missing here, and a then comes with index 2 and a time one millisecond
  // after the answer. The places 1 and 2 from the move must no longer cover these.
  await receive({ id: 'a', index: 0 }, { id: 'b', index: 1 });
  await receive({ id: 'a', index: 2, updatedAt: new Date(at.getTime() + 1) }, { id: 'b', index: 1 });
  expect([show('a')?.index, show('b')?.index]).toEqual([2, 1]);
});

test('titles follow the numbers of the records', async () => {
  await receive({ id: 'a', incrementalId: 7 }, { id: 'other', schemaId: 'numbered' });
  store.dispatch(Actions.create({ roomId: 'site', schemaId: 'schema', properties: [{}] }));
  store.dispatch(Actions.autonumberTitles({ poolId: 'pool', schemaId: 'schema', prefix: 'T-' }));
  const titles = Selectors.selectAllArray(store.getState()).map(({ properties }) => properties.title?.value);
  // The record other belongs to another schema and keeps its title. The new one has no number yet,
  // hence T--1.
  expect(titles).toEqual(['T-7', 'other', 'T--1']);
});

// A schema that isn't in the store leaves the title empty; the numbered one takes the next number.
test.each([
  ['schema', 'modularFolderCopy Roof'],
  ['numbered', 'Visit #42'],
  ['unknown', ''],
])('a copy of a record of the schema %s is called "%s" at first', async (schemaId, title) => {
  await receive({ id: 'a', schemaId, properties: { title: text('Roof'), note: text('Wet') } });
  const action = Actions.duplicate({ modularFolderId: 'a' });
  store.dispatch(action);
  const [id = ''] = action.payload.ids;
  expect(show(id)).toMatchObject({ schemaId, index: -1, properties: { title: text(title), note: text('Wet') } });
});

describe('attachments', () => {
  const photo = ModernFileHelper.image('Crack.jpg', `${files.documentsDirectory}1.jpg`, {
    quality: 'hd',
    caption: [{ type: 'text', content: 'North' }],
    coordinates: { latitude: 48, longitude: 2 },
  });
  const plan = ModernFileHelper.document('Plan.pdf', `${files.documentsDirectory}2.pdf`, { size: 4 });
  const cellOf = (id: string, key: string) => show(id)?.properties[key]?.value;

  test('show at once, can be changed before they were sent, and take the ids of the back end', async () => {
    await receive({ id: 'a', properties: { files: { columnType: 'attachment' }, note: text('') } });
    // No column is given: the files land in the one that holds attachments, not in note.
    const action = Actions.addAttachment({ id: 'a', roomId: 'site', files: [photo, plan] });
    const [photoId = '', planId = ''] = action.payload.allocatedIds;
    store.dispatch(action);
    const original = { filename: 'Crack.jpg', downloadUrl: photo.path };
    expect(cellOf('a', 'files')).toMatchObject([
      { id: photoId, type: 'image', original, caption: photo.caption, senderUserId: 'anna' },
      { id: planId, type: 'document' },
    ]);

    const geolocation = { coords: { latitude: 1, longitude: 2 } };
    for (const attachmentId of [photoId, planId]) {
      store.dispatch(Actions.updateAttachmentGeolocation({ id: 'a', attachmentId, columnKey: 'files', geolocation }));
    }
    store.dispatch(Actions.deleteAttachment({ id: 'a', attachmentId: planId, columnKey: 'files' }));
    expect(cellOf('a', 'files')).toMatchObject([{ id: photoId, geolocation }]);
    // One for adding, two for the places, one for deleting. The place of the document counts
    // although a document can't take it.
    expect(show('a')?.pendingOptimisticOperations).toBe(4);
  });

  test('that do not get through keep waiting what is about them, and the lock of the record', async () => {
    const schema = makeFolderSchema([
      makeColumn('done', { type: 'checkbox', mode: 'completion', isLockingSection: true }),
    ]);
    store.dispatch(OfflineSchemaStateActions.receive({ [schema.id]: schema }));
    await receive({ id: 'a' });
    const columnKey = 'files';
    const action = Actions.addAttachment({ id: 'a', roomId: 'site', columnKey, files: [photo] });
    const [attachmentId = ''] = action.payload.allocatedIds;
    mockCall.mockImplementation(async (name) => {
      // Fails the first step of the upload alone, so tasks that don't wait for it can get through.
      if (name === 'createFolderUploadPaths') throw noNetwork;
      return answer;
    });
    store.dispatch(action);
    const write = (key: string, property: ModularRecordProperty) =>
      store.dispatch(Actions.edit({ editions: [{ id: 'a', properties: [[key, property]] }] }));
    write('note', text('Wet'));
    store.dispatch(Actions.deleteAttachment({ id: 'a', attachmentId, columnKey }));
    store.dispatch(Actions.deleteAttachment({ id: 'a', attachmentId: 'old', columnKey }));
    // A locking column makes the edit name no columns it touches, so it doesn't overtake the
    // upload.
    write('done', { columnType: 'checkbox', value: true });
    await run();
    expect(sent('editModularFolders')).toMatchObject([{ editions: [{ properties: [['note', text('Wet')]] }] }]);
    expect(sent('deleteModularFolderAttachment')).toMatchObject([{ documentId: 'old' }]);
    const left = (await taskManager.getQueue()).map(({ name }) => name);
    // The deletion names the id that the upload allocated, and has to wait for it. The note and
    // the old attachment have nothing to do with the upload and went ahead.
    expect(left).toEqual(['addAttachment', 'deleteAttachment', 'edit']);
  });

  test('come from messages, too; a column that holds something else takes none', async () => {
    const message = makeFileMessage('document', { roomId: 'site' });
    store.dispatch(
      MessageDataStateActions.addMessages({
        roomId: 'site',
        messages: { [message.id]: message },
        messageDocs: {},
        shouldActAsNewMessage: false,
      }),
    );
    await receive({ id: 'a', properties: { note: text('') } });
    const attach = (columnKey?: string) =>
      store.dispatch(Actions.addAttachmentFromMessage({ id: 'a', roomId: 'site', messageId: message.id, columnKey }));
    attach();
    attach('note');
    attach('files');
    // Three operations are pending but one attachment is shown: the count rises even when no list
    // takes it.
    expect(show('a')).toMatchObject({
      pendingOptimisticOperations: 3,
      properties: { note: text(''), files: { columnType: 'attachment', value: [message.attachment] } },
    });
  });

  test('a signature waits for the network with its file, which goes once the back end has it', async () => {
    await receive({ id: 'a' });
    const file = ModernFileHelper.image('signature.png', `${files.documentsDirectory}3.png`, { quality: 'hd' });
    await files.writeText(file.path, 'Anna');
    store.dispatch(Actions.addSignature({ id: 'a', columnKey: 'sign', file }));
    await settle();
    const before = cellOf('a', 'sign');
    // A record from the back end without the signature doesn't wipe out the one still waiting.
    await receive({ id: 'a' });
    expect(cellOf('a', 'sign')).toEqual(before);
    expect(before).toMatchObject({ type: 'image', original: { downloadUrl: file.path }, senderUserId: 'anna' });
    expect(await files.exists(file.path)).toBe(true);

    // The answer comes wrapped in response here, unlike those of the other calls.
    mockCall.mockResolvedValue({ response: answer });
    await run();
    // Attempts that failed for want of a network would be recorded, too, hence the last one.
    expect(sent('addSignatureToModularFolder').at(-1)).toEqual({ folderId: 'a', columnKey: 'sign' });
    expect(await files.exists(file.path)).toBe(false);
  });
});
