/*
 * Runs the template workflows, reducers and selectors together in a real store, with the back end,
 * network, storage and identity mocked. Templates come in through a captured subscription, actions
 * are dispatched as the app would do it, and the tests then compare the store with the list of
 * calls to the back end. The store is shared by the tests, so the deliveries before each one put
 * its templates back, without renders. What the reducers do can be checked at once, what the
 * workflows do only after settle.
 */
import type { Pool } from '../../domain/pool';
import type { SchemaTemplate, SchemaTemplateModifier } from '../../domain/record/templates';
import type { ModularRecord } from '../../domain/record/types';
import { makeFolderSchema } from '../../domain/schema/testSchema';
import { offlineReduxBundle } from '../../offline/offlineReduxBundle';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { type AlertSlice, alertReducers } from '../alert';
import { type MemorySlice, memoryReducers } from '../memory';
import { type PoolSlice, PoolStateActions, poolReducers } from '../pool';
import { OfflineSchemaStateActions, schemaReducers } from '../schema';
import * as TaskTemplates from '../taskTemplate';
import {
  applyRenderUpdatesToSchemaTemplate,
  applySchemaTemplates,
  createSchemaTemplate,
  deleteSchemaTemplate,
  editSchemaTemplate,
  editSchemaTemplateModifierIndex,
  SchemaTemplateActions,
  SchemaTemplateSelectors,
  type SchemaTemplateSlice,
  saveEditSchemaTemplate,
  schemaTemplateReducers,
  schemaTemplateSaga,
  setSchemaTemplateRender,
  startEditExistingSchemaTemplate,
} from '.';

/**
 * The deliver function of each pool that is subscribed to. Jest hoists the mocks above the imports
 * and lets their factories use outer variables whose names begin with mock. This one and mockCall
 * are read only when a mocked function is called, by which time they are set.
 */
const mockSubscriptions = new Map<string, (templates: readonly SchemaTemplate[]) => void>();
const mockCall = jest.fn<Promise<unknown>, [name: string, payload: { requestId?: string }]>();
jest.mock('platform/identity', () => ({
  identity: { onIdentityChange: (report: (user: object) => void) => report({ uid: 'ann' }), currentIdentity() {} },
}));
jest.mock('platform/network', () => ({ reachability: { onReport() {} } }));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => undefined, setItem: async () => {} } }));
// Texts are their own keys, so an alert can be recognised by a title such as errorServer.
jest.mock('../../localisation', () => ({ i18n: { t: (key: string) => key } }));
// Whatever method is asked for, its name and payload go to mockCall. One list thus shows the order
// of calls across different methods.
jest.mock('../../backend/api', () => ({
  Api: new Proxy({}, { get: (_, name: string) => (payload: object) => mockCall(name, payload) }),
}));
jest.mock('../../backend/documents', () => ({
  Firestore: {
    subscribeToSchemaTemplates(poolId: string, deliver: (templates: readonly SchemaTemplate[]) => void) {
      mockSubscriptions.set(poolId, deliver);
      // Ending a subscription removes its entry, which is how the check after each test can tell
      // that none is left.
      return () => mockSubscriptions.delete(poolId);
    },
  },
}));

const store = getStore<SchemaTemplateSlice & PoolSlice & AlertSlice & MemorySlice>();
const { dispatch } = store;
/**
 * A real pause of 5 ms, in which the pending promises and the workflows that wait for them can go
 * on.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 5));
const titled = (value: string): SchemaTemplateModifier => ({ title: { columnType: 'shortText', value } });
const titles = (modifiers: readonly SchemaTemplateModifier[] = []) => modifiers.map(({ title }) => title?.value);
/**
 * The kind is a selectSingle here, but is expected as a select in the request that creates the
 * records.
 */
const record = (title: string): ModularRecord => ({
  id: title,
  schemaId: 'tasks',
  properties: { title: { columnType: 'shortText', value: title }, kind: { columnType: 'selectSingle', value: ['a'] } },
});
/**
 * Each task name becomes one modifier with that title. The name is the id at first, so that a
 * renamed template can be told from an untouched one.
 */
const template = (id: string, ...taskNames: readonly string[]): SchemaTemplate => ({
  id,
  schemaId: 'tasks',
  poolId: 'site',
  name: id,
  modifiers: taskNames.map(titled),
});
/**
 * Does nothing unless the pool is subscribed to.
 */
const deliver = (...templates: SchemaTemplate[]) => mockSubscriptions.get('site')?.(templates);
const listed = () => SchemaTemplateSelectors.selectSchemaTemplates(store.getState()).map(({ id }) => id);
const stored = (id: string) => SchemaTemplateSelectors.selectSchemaTemplate(id)(store.getState());
const edited = () => SchemaTemplateSelectors.selectEditedSchemaTemplate(store.getState());

beforeAll(() => {
  // Failures are also written to the console, which would clutter the output of the tests that
  // provoke them.
  jest.spyOn(console, 'error').mockImplementation();
  injectReducer('alert', alertReducers);
  injectReducer('pool', poolReducers);
  injectReducer('schema', schemaReducers);
  injectReducer('schemaTemplate', schemaTemplateReducers);
  injectReducer('memory', memoryReducers);
  // Applying templates stops at once without a user id, so there has to be a current user. The
  // kept templates are filed under the same id.
  injectReducer('user', (user = { userAuth: { uid: 'ann' } }) => user);
  injectSaga(schemaTemplateSaga);
  offlineReduxBundle.inject(store.getState, injectReducer, injectSaga);
});
beforeEach(() => {
  // Also drops a rejection that a test has queued but not used up, and the calls that were counted
  // so far.
  mockCall.mockReset();
  // A render gives a single record named today, and every other call is answered with nothing.
  mockCall.mockImplementation(async (name) => (name === 'renderSchemaTemplate' ? [record('today')] : undefined));
  dispatch(PoolStateActions.setPools([{ id: 'site' } as Pool]));
  dispatch(PoolStateActions.setPoolLocation({ poolId: 'site', roleType: 'internal' }));
  dispatch(SchemaTemplateActions.subscribe({ poolId: 'site' }));
  // Reaches the store only because the subscription is already made when the dispatch above
  // returns.
  deliver(template('b', 'one', 'two', 'three'), template('a', 'one'));
});
afterEach(async () => {
  dispatch(SchemaTemplateActions.unsubscribe({ poolId: 'site' }));
  // The workflow needs a moment to end and to take its subscription along.
  await settle();
  expect(mockSubscriptions.size).toBe(0);
});

test('the templates of a pool come in its order, and go with it', async () => {
  // The order is the delivered one, not that of the ids.
  expect(listed()).toEqual(['b', 'a']);
  // A delivery is the pool's whole list: b isn't in it, so it leaves the map by id as well.
  deliver(template('a', 'one'));
  expect([listed(), stored('b')]).toEqual([['a'], undefined]);
  dispatch(deleteSchemaTemplate({ schemaTemplateId: 'a' }));
  // The template is gone before the back end has been asked.
  expect([listed(), stored('a')]).toEqual([[], undefined]);
  await settle();
  expect(mockCall.mock.calls).toEqual([['deleteSchemaTemplate', { id: 'a' }]]);
});

test('a new template is saved without its empty lines, an existing one as it is', async () => {
  dispatch(createSchemaTemplate({ name: 'New', schemaId: 'tasks', poolId: 'site' }));
  // The second of the three lines is empty, and the request below has only one and three.
  dispatch(editSchemaTemplate({ modifiers: ['one', '', 'three'].map(titled) }));
  dispatch(saveEditSchemaTemplate());
  dispatch(startEditExistingSchemaTemplate({ schemaTemplateId: 'b' }));
  // Swaps the first and the last: one, two, three becomes three, two, one.
  dispatch(editSchemaTemplateModifierIndex({ from: 0, to: 2 }));
  // There is no modifier at index 3, so the order stays as it is.
  dispatch(editSchemaTemplateModifierIndex({ from: 0, to: 3 }));
  dispatch(editSchemaTemplate({ name: 'Other' }));
  // Edits are made to a copy, and the stored template keeps its name until they are saved.
  expect(stored('b')).toMatchObject({ name: 'b' });
  dispatch(saveEditSchemaTemplate());
  const modifiers = ['three', 'two', 'one'].map(titled);
  expect(stored('b')).toMatchObject({ name: 'Other', modifiers });
  await settle();
  expect(mockCall.mock.calls).toEqual([
    ['addSchemaTemplate', { schemaId: 'tasks', name: 'New', modifiers: ['one', 'three'].map(titled) }],
    ['editSchemaTemplate', { id: 'b', name: 'Other', modifiers }],
  ]);
});

test('templates are rendered where they have to be, and make their records one after the other', async () => {
  // Gives b its render beforehand, so only a has to be rendered by the back end.
  dispatch(setSchemaTemplateRender({ schemaTemplateId: 'b', rendered: [record('one'), record('two')] }));
  dispatch(applySchemaTemplates({ schemaTemplateIds: ['b', 'a'], roomId: 'room' }));
  await settle();
  const folder = (value: string) => ({
    title: { columnType: 'shortText', value },
    kind: { columnType: 'select', value: ['a'] },
  });
  const request = { requestId: expect.any(String), roomId: 'room', schemaId: 'tasks' };
  // The render of a is asked for only after the records of b are made. Two records of b go in one
  // request, as two folders.
  expect(mockCall.mock.calls).toEqual([
    ['addModularFolders', { ...request, folders: [folder('one'), folder('two')] }],
    ['renderSchemaTemplate', { id: 'a' }],
    ['addModularFolders', { ...request, folders: [folder('today')] }],
  ]);
  // Calls 0 and 2 are those that create records. With the same id, the second could be taken for a
  // repetition of the first.
  expect(mockCall.mock.calls[0]?.[1].requestId).not.toBe(mockCall.mock.calls[2]?.[1].requestId);
  // Renders are used once and then dropped, including the one that was there beforehand.
  expect([stored('a')?.rendered, stored('b')?.rendered]).toEqual([undefined, undefined]);
  // Each template is forgotten once it's dealt with, which leaves an empty entry for the user.
  expect(store.getState().memory.shared.untoldTemplates).toEqual({ ann: {} });
});

test('what cannot be rendered keeps nothing else from being applied', async () => {
  // Meets the first call, the render of b. It isn't tried again: the second render is that of a,
  // whose records are then created.
  mockCall.mockRejectedValueOnce(new Error('refused'));
  dispatch(applySchemaTemplates({ schemaTemplateIds: ['b', 'a'], roomId: 'room' }));
  await settle();
  expect(mockCall.mock.calls.map(([name]) => name)).toEqual([
    'renderSchemaTemplate',
    'renderSchemaTemplate',
    'addModularFolders',
  ]);
  // The success of a doesn't take away the alert about b.
  expect(store.getState().alert).toMatchObject({ type: 'error', title: 'errorServer' });
});

// Template b has three modifiers, so one case makes the list shorter and the other makes it
// longer.
test.each([[['x', 'y']], [['w', 'x', 'y', 'z']]])('the template takes the values over from %j', async (names) => {
  dispatch(setSchemaTemplateRender({ schemaTemplateId: 'b', rendered: names.map(record) }));
  dispatch(applyRenderUpdatesToSchemaTemplate({ schemaTemplateId: 'b' }));
  // The reducer has done this already. The workflow then sends the same modifiers, without the
  // name.
  expect(titles(stored('b')?.modifiers)).toEqual(names);
  await settle();
  expect(mockCall.mock.calls).toEqual([['editSchemaTemplate', { id: 'b', modifiers: stored('b')?.modifiers }]]);
});

test('a list of tasks is a template of the schema for checkboxes', () => {
  dispatch(TaskTemplates.createTaskTemplate({ name: 'Morning' }));
  // No schema for checkboxes is in the store yet, so no edit of that name begins. An edit from an
  // earlier test may still be there.
  expect(edited()?.name).not.toBe('Morning');
  const schema = makeFolderSchema([], { id: 'tasks', type: 'checkbox', poolId: 'site' });
  dispatch(OfflineSchemaStateActions.receive({ tasks: schema }));
  dispatch(TaskTemplates.createTaskTemplate({ name: 'Morning' }));
  dispatch(TaskTemplates.editTaskTemplate({ taskNames: ['sweep', 'lock'] }));
  dispatch(TaskTemplates.editTaskTemplateAddNewTask());
  // The added task comes after sweep at 0 and lock at 1, hence index 2.
  dispatch(TaskTemplates.editTaskTemplateTaskName({ index: 2, taskName: 'leave' }));
  // There is no id, which marks the template as a new one.
  expect(edited()).toEqual({
    name: 'Morning',
    schemaId: 'tasks',
    poolId: 'site',
    modifiers: ['sweep', 'lock', 'leave'].map(titled),
  });
});
