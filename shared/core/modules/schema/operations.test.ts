/*
 * Runs the schema operations through the store, the reducers and the offline sagas, with the
 * platform, the uploads and the back end's calls mocked. Most tests dispatch an action, check what
 * is shown at once, let the queued work settle and then compare the recorded calls. The store is
 * shared, so the hooks supply a form and a room schema before each test and clear away answered
 * changes after it. The last table calls the reorder helpers directly.
 */
import { HttpError } from '../../backend/errors';
import { type FolderSchema, type RoomSchema, type Schema, type SchemaElement, ZSchemaUtils } from '../../domain/schema';
import { makeColumn, makeFolderSchema, makeSection } from '../../domain/schema/testSchema';
import { offlineBundleSagas, offlineReduxBundle } from '../../offline/offlineReduxBundle';
import { settle } from '../../offline/testStorage';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { type AlertSlice, alertReducers } from '../alert';
import { OfflineSchemaActions, OfflineSchemaStateActions, type SchemaSlice, schemaReducers, selectSchema } from '.';
import { getContainerKeyAndIndexForReorder, legacyOptimisticSchemaReorderElement } from './optimisticEdits';

/**
 * Jest hoists jest.mock above the imports, so a factory can run before this constant is set. It is
 * therefore read only inside the returned functions, once a call is made.
 */
const mockCall = jest.fn<Promise<unknown>, [name: string, payload: object]>();
jest.mock('platform/identity', () => ({
  identity: {
    currentIdentity: () => ({ uid: 'ann' }),
    // Reports the user as soon as someone registers, so that no test has to sign in first.
    onIdentityChange: (report: (user: object) => void) => report({ uid: 'ann' }),
  },
}));
jest.mock('platform/network', () => ({ reachability: { onReport() {} } }));
jest.mock('platform/storage', () => ({ storage: new (jest.requireActual('../../offline/testStorage').TestStorage)() }));
// Gives the key back as the text, which keeps expectations independent of a language.
jest.mock('../../localisation', () => ({ i18n: { t: (key: string) => key } }));
jest.mock('../../backend/api/answers', () => ({
  ...jest.requireActual('../../backend/api/answers'),
  // Both kinds of call go to the same mock with their name, so a single list shows what was sent
  // and in which order.
  givesResult: (name: string) => (payload: object) => mockCall(name, payload),
  givesUpdateTime: (name: string) => (payload: object) => mockCall(name, payload),
}));
jest.mock('../../files/fileUpload', () => ({
  fileUpload: {
    // Puts the user id in the storage path, so that a test can see whose space the file went to.
    uploadToUserSpace: async ({ filename }: { filename: string }, userId: string) => ({
      filename,
      storagePath: userId,
    }),
  },
}));

const store = getStore<SchemaSlice & AlertSlice>();
const { dispatch } = store;
const sentAt = new Date('2027-01-01T12:00:00Z');
const makeSchema = () =>
  makeFolderSchema([
    makeColumn('title'),
    makeSection('visit', [makeColumn('date'), makeSection('people', [makeColumn('who')])]),
    makeColumn('end', { type: 'checkbox', mode: 'completion', isLockingSection: false }),
  ]);
const roomSchema: RoomSchema = {
  id: 'rooms',
  collection: 'room',
  poolId: 'pool',
  name: 'Rooms',
  icon: 'message-circle-01',
  roomCardDisplayColumns: [],
  rootSection: makeSection('root', [makeColumn('title')]),
  updatedAt: new Date(0),
};

/** "a b(c d)": the tree in display order. */
const outline = (element: SchemaElement): string =>
  element.elementType === 'column'
    ? element.key
    : `${element.key}(${ZSchemaUtils.orderedSectionElements(element).map(outline).join(' ')})`;
/**
 * The cast hides that the selector can give undefined, which the test of deletion relies on.
 */
const show = (id = 'schema') => selectSchema(id)(store.getState()) as Schema;
const showTree = () => outline(show().rootSection);
const showElement = (key: string) => ZSchemaUtils.findElement(show().rootSection, key);

beforeAll(() => {
  injectReducer('alert', alertReducers);
  injectReducer('schema', schemaReducers);
  injectSaga(offlineBundleSagas);
  offlineReduxBundle.inject(store.getState, injectReducer, injectSaga);
});
beforeEach(async () => {
  mockCall.mockReset();
  // One answer serves every operation, so it carries the new key under both names, columnKey and
  // key.
  mockCall.mockResolvedValue({ updatedAt: sentAt, columnKey: 'given', key: 'given' });
  dispatch(OfflineSchemaStateActions.receive({ schema: makeSchema(), rooms: roomSchema }));
  await settle();
});
// What was answered leaves with a schema that has it.
afterEach(async () => {
  // One millisecond after the time in the mocked answers, so that these schemas count as already
  // having the answered changes.
  const updatedAt = new Date(sentAt.getTime() + 1);
  dispatch(
    OfflineSchemaStateActions.receive({
      schema: { ...makeSchema(), updatedAt },
      rooms: { ...roomSchema, updatedAt },
    }),
  );
  await settle();
  // A change left over from the test would show here instead of distorting the next one.
  expect(showTree()).toBe('root(title visit(date people(who)) end)');
  // Without this, the schemas with the later date would still be stored when beforeEach receives
  // the room schema dated 1970.
  dispatch(OfflineSchemaStateActions.set({ aggregates: {} }));
});

const id = 'schema';
const schemaId = id;
/**
 * Has a unit besides its type, so that the first case can show the name and the definition being
 * sent separately.
 */
const column = makeColumn('new', { type: 'number', symbol: 'm' });
const Actions = OfflineSchemaActions;

// A row gives the title, the action, the outline expected both before and after the answer, and
// the one call that may be sent. Index 3 in the first row is the place after title, visit and end,
// which have 0 to 2. For a column that is gone the tree stays as it was, yet the call is still
// sent.
test.each<[string, Parameters<typeof dispatch>[0], string, [name: string, payload: object]]>([
  [
    'a column after the last one',
    Actions.addColumn({ id, column, containerKey: 'root', placement: { key: 'end', placement: 'after' }, index: 3 }),
    'root(title visit(date people(who)) end new)',
    [
      'addSchemaColumn',
      {
        schemaId,
        column: { name: 'new', index: 3, definition: { type: 'number', symbol: 'm' }, containerKey: 'root' },
      },
    ],
  ],
  [
    'a column before the first one of a section',
    Actions.addColumn({ id, column, containerKey: 'visit', placement: { key: 'date', placement: 'before' }, index: 0 }),
    'root(title visit(new date people(who)) end)',
    ['addSchemaColumn', { schemaId, column: expect.objectContaining({ index: 0, containerKey: 'visit' }) }],
  ],
  [
    'a section',
    Actions.addSection({
      id,
      section: makeSection('closing', []),
      placement: { key: 'title', placement: 'after' },
      index: 1,
    }),
    'root(title closing() visit(date people(who)) end)',
    ['addSchemaSection', { schemaId, index: 1, name: 'closing', parentSectionKey: 'root' }],
  ],
  [
    'an element moves to the front of another section',
    Actions.reorderElement({ id, targetKey: 'end', sectionKey: 'people' }),
    'root(title visit(date people(end who)))',
    ['moveSchemaElement', { schemaId, targetKey: 'end', sectionKey: 'people' }],
  ],
  [
    'the copy of a section comes after it, its columns under keys of their own',
    Actions.duplicateElement({ id, key: 'visit' }),
    'root(title visit(date people(who)) visit_(date_ people(who_)) end)',
    ['duplicateElement', { schemaId, key: 'visit' }],
  ],
  [
    'a section is deleted with what it holds',
    Actions.deleteColumn({ id, columnKey: 'visit' }),
    'root(title end)',
    ['deleteSchemaColumn', { schemaId, columnKey: 'visit' }],
  ],
  [
    'a column that is gone',
    Actions.renameColumn({ id, columnKey: 'gone', name: 'New' }),
    'root(title visit(date people(who)) end)',
    ['editSchemaColumn', { schemaId, columnKey: 'gone', column: { name: 'New' } }],
  ],
])('%s', async (_case, action, expected, call) => {
  dispatch(action);
  // Nothing has been awaited yet, so the change must come from the optimistic edit alone.
  expect(showTree()).toBe(expected);
  await settle();
  expect(mockCall.mock.calls).toEqual([call]);
  // The answer brings no schema, so the change has to stay until a newer one is received. An added
  // column still appears under its local key new, although the answer says given.
  expect(showTree()).toBe(expected);
});

test('the settings of a form and those of the rooms differ', async () => {
  const change = { name: 'New', icon: 'star', display: ['title'] };
  const autonumbering = { mode: 'autonumber', prefix: 'N-' } as const;
  // Both schemas get the same three changes, so any difference in the result comes from their
  // kind.
  for (const each of [id, 'rooms']) {
    dispatch(Actions.editMetadata({ id: each, ...change, autonumbering }));
    dispatch(Actions.setDefaultVisibility({ id: each, defaultVisibility: 'hidden' }));
    dispatch(Actions.setHighlightedCheckbox({ id: each, columnKey: 'end' }));
  }
  const { icon, defaultVisibility, highlightedCheckbox, ...folderSchema } = show() as FolderSchema;
  expect([folderSchema.name, icon, defaultVisibility, highlightedCheckbox]).toEqual(['New', 'star', 'hidden', 'end']);
  expect(showElement('title')).toMatchObject({ type: 'automatedAutoIncrement', prefix: 'N-' });
  // The room schema takes just the name and the display columns. Icon, visibility, highlighted
  // checkbox and autonumbering leave no trace in it.
  expect(show('rooms')).toEqual({ ...roomSchema, name: 'New', roomCardDisplayColumns: ['title'] });
  await settle();
  // Only the form's first call is compared: display is sent as roomCardDisplayColumns, and the
  // autonumbering isn't part of this call.
  expect(mockCall.mock.calls[0]).toEqual([
    'editSchema',
    { schemaId, name: 'New', icon: 'star', roomCardDisplayColumns: ['title'] },
  ]);
});

test('what is said about an element changes piece by piece', async () => {
  const edit = (description: Parameters<typeof Actions.editElementDescription>[0]['description']) =>
    dispatch(Actions.editElementDescription({ id, elementKey: 'visit', userId: 'ann', description }));
  // The image shows the device path as its address, because the upload hasn't run at this point.
  edit({ text: 'Look', image: { filename: 'a.png', path: 'file' } });
  expect(showElement('visit')?.description).toEqual({
    text: 'Look',
    image: { filename: 'a.png', downloadUrl: 'file' },
  });
  // Text is left out and stays, while null removes the image. toEqual ignores keys that are
  // undefined, so the emptied image needn't be listed.
  edit({ image: null });
  expect(showElement('visit')?.description).toEqual({ text: 'Look' });
  await settle();
  // The two edits are sent one by one and in order, not merged. The null must reach the call,
  // since a missing image would mean no change.
  expect(mockCall.mock.calls).toEqual([
    [
      'editSchemaElementDescription',
      { schemaId, elementKey: 'visit', text: 'Look', image: { filename: 'a.png', storagePath: 'ann' } },
    ],
    ['editSchemaElementDescription', { schemaId, elementKey: 'visit', image: null }],
  ]);
});

test('a form that is full says so, and a new column has the key that the back end gave it', async () => {
  const addition = {
    id,
    column,
    containerKey: 'root',
    placement: { key: 'end', placement: 'after' },
    index: 3,
  } as const;
  // Rejects one call only; later ones get the resolved value again.
  mockCall.mockRejectedValueOnce(new HttpError(400, 'No', { code: 'MaxColumnCountExceededError' }));
  dispatch(Actions.addColumn(addition));
  await settle();
  // The refused column has been taken out of the tree again.
  expect(showElement('new')).toBeUndefined();
  expect(store.getState().alert).toEqual({ type: 'error', title: 'formBuilder.schema.error.maxColumnCountExceeded' });
  mockCall.mockResolvedValue({ updatedAt: sentAt, columnKey: 'latest' });
  dispatch(Actions.addColumn(addition));
  await settle();
  // The key comes from the answer, not from the local column, whose key is new.
  expect(store.getState().schema.createdColumnKey).toEqual({ schemaId, columnKey: 'latest' });
});

test('a deleted form is gone at once', async () => {
  dispatch(Actions.delete({ id }));
  expect(show()).toBeUndefined();
  await settle();
  // The request id is generated, so only its type can be compared.
  expect(mockCall.mock.calls).toEqual([['deleteSchema', { requestId: expect.any(String), schemaId }]]);
  // A list without the form confirms the deletion, before afterEach receives the form again and
  // expects its whole tree.
  dispatch(OfflineSchemaStateActions.receive({ rooms: roomSchema }));
  await settle();
});

// The index is counted without the moved element: with title taken out, visit and end remain, and
// the place before end is 1. In the last row tryToMoveInsideElement makes people itself the
// container, not visit, which holds it.
test.each([
  [
    { target: 'title', placement: { key: 'end', placement: 'before' } },
    'root',
    1,
    'root(visit(date people(who)) title end)',
  ],
  [
    { target: 'end', placement: { key: 'title', placement: 'after' } },
    'root',
    1,
    'root(title end visit(date people(who)))',
  ],
  [
    { target: 'end', placement: { key: 'people', placement: 'after' }, tryToMoveInsideElement: true },
    'people',
    2,
    'root(title visit(date people(who end)))',
  ],
] as const)('%j', (drop, containerKey, index, expected) => {
  const schema = makeSchema();
  expect(getContainerKeyAndIndexForReorder(schema, drop)).toEqual({ containerKey, index });
  expect(outline(legacyOptimisticSchemaReorderElement(schema, drop).rootSection)).toBe(expected);
});
