/*
 * Runs the reducers and sagas of report templates in a real store, with the back end, the file
 * upload, the storage and the translations mocked. A test drives them by dispatching actions and
 * by delivering templates through the captured subscription callbacks, then reads selectors, mock
 * calls and loaders. The store is shared by the tests, so the hook before each one disconnects the
 * user and delivers the same three templates again.
 */
import type { ReportTemplate } from '../../domain/schema/reportTemplate';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { type AlertSlice, alertReducers } from '../alert';
import { type LoaderSlice, loaderReducers } from '../loader';
import { PoolStateActions } from '../pool';
import { UserActions } from '../user';
import {
  generateAddReportTemplateLoaderId,
  generateEditReportTemplateFileLoaderId,
  ReportTemplateActions,
  ReportTemplateOptimisticActions,
  ReportTemplateOptimisticOperations,
  ReportTemplateSelectors,
  type ReportTemplateSlice,
  reportTemplateReducers,
  reportTemplateSagas,
} from '.';

/**
 * Holds the live subscriptions by pool id. Unsubscribing removes the entry, so the keys tell which
 * pools are followed. The `mock` prefix is what lets Jest's hoisted factories refer to these
 * variables.
 */
const mockSubscriptions = new Map<string, (templates: readonly ReportTemplate[]) => void>();
const mockCall = jest.fn<Promise<unknown>, [name: string, payload: object]>();
const mockUpload = jest.fn<Promise<void>, [object]>();
jest.mock('platform/storage', () => ({ storage: { getItem: async () => undefined, setItem: async () => {} } }));
jest.mock('../../localisation', () => ({
  i18n: { t: (key: string, values: object = {}) => [key, ...Object.values(values)].join(' ') },
}));
// Whatever method is asked of `Api` becomes a function that reports its own name and payload to
// `mockCall`, so one mock answers for the whole back end.
jest.mock('../../backend/api', () => ({
  Api: new Proxy({}, { get: (_, name: string) => (payload: object) => mockCall(name, payload) }),
}));
jest.mock('../../backend/documents', () => ({
  Firestore: {
    subscribeToTemplates(poolId: string, deliver: (templates: readonly ReportTemplate[]) => void) {
      mockSubscriptions.set(poolId, deliver);
      return () => mockSubscriptions.delete(poolId);
    },
  },
}));
jest.mock('../../files/fileUpload', () => ({ fileUpload: { upload: (upload: object) => mockUpload(upload) } }));

const store = getStore<ReportTemplateSlice & LoaderSlice & AlertSlice>();
const { dispatch } = store;
/**
 * A short timer gives pending promises, and the sagas that wait for them, time to go on.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 5));
const enter = (poolId: string) => dispatch(PoolStateActions.setPoolLocation({ poolId, roleType: 'internal' }));
const make = (id: string, index: number, more: Partial<ReportTemplate> = {}): ReportTemplate => ({
  id,
  poolId: 'site',
  schemaId: 'visits',
  index,
  enabled: true,
  updatedAt: new Date(0),
  variant: 'custom',
  name: id,
  format: 'docx',
  file: { filename: 'a.docx', downloadUrl: 'address' },
  ...(more as object),
});
/**
 * Spread over `make`, this turns a custom template into one of the app's own layouts, which has no
 * name.
 */
const defaultLayout = { variant: 'default', format: 'docx', name: undefined } as const;
const file = { filename: 'new.docx', path: 'path' };

beforeAll(() => {
  // The sagas log their failures, and several cases here fail on purpose.
  jest.spyOn(console, 'error').mockImplementation();
  injectReducer('alert', alertReducers);
  injectReducer('loader', loaderReducers);
  injectReducer('reportTemplate', reportTemplateReducers);
  injectSaga(reportTemplateSagas);
});
beforeEach(async () => {
  // A reset drops the recorded calls and also the implementation that the previous test gave.
  mockCall.mockReset();
  mockUpload.mockReset();
  // Disconnecting empties the state. The wait after it lets the old subscription end before the
  // pool is entered again.
  dispatch(UserActions.userDisconnectedFromFirebase());
  await settle();
  enter('site');
  // The templates come out of order on purpose, with the indexes 1, 2 and 0, so that a missing
  // sort would show.
  mockSubscriptions.get('site')?.([make('b', 1), make('off', 2, { enabled: false }), make('a', 0, defaultLayout)]);
});

test('the templates of the current pool are live, and a report can be made with those that are enabled', async () => {
  const listIds = () =>
    ReportTemplateSelectors.selectOrderedEnabledTemplatesBySchemaId('visits')(store.getState()).map(({ id }) => id);
  // a has index 0 and b has 1, while off is left out because it is disabled.
  expect(listIds()).toEqual(['a', 'b']);
  enter('tower');
  await settle();
  mockSubscriptions.get('tower')?.([make('c', 0)]);
  // The key of the first pool must be gone, and c has replaced its templates instead of joining
  // them.
  expect([[...mockSubscriptions.keys()], listIds()]).toEqual([['tower'], ['c']]);
});

const { reorder, edit, delete: remove } = ReportTemplateOptimisticOperations;
/**
 * b and a trade places. off isn't named and keeps its index 2.
 */
const places = { b: { index: 0 }, a: { index: 1 } };
// A row has the operation's name, the operation, the lines expected at once and the payload the
// back end should get. A line reads index, name, enabled, with false as the name of a default
// layout.
test.each([
  ['reorder', reorder.create({ editions: places }), ['0 b true', '1 false true', '2 off false'], { editions: places }],
  [
    'edit',
    edit.create({ targetId: 'b', editions: { name: 'New' } }),
    ['0 false true', '1 New true', '2 off false'],
    { reportTemplateId: 'b', editions: { name: 'New' } },
  ],
  [
    // The app names its own layout.
    'edit',
    edit.create({ targetId: 'a', editions: { name: 'New', enabled: false } }),
    ['0 false false', '1 b true', '2 off false'],
    { reportTemplateId: 'a', editions: { name: 'New', enabled: false } },
  ],
  ['delete', remove.create({ targetId: 'a' }), ['1 b true', '2 off false'], { reportTemplateId: 'a' }],
])('to %s templates shows at once, until it is refused', async (name, operation, expected, payload) => {
  // Sorting the lines makes the comparison independent of the order in which the selector returns
  // templates.
  const show = () =>
    ReportTemplateSelectors.selectTemplatesBySchemaIdOptimictic('visits')(store.getState())
      .map((template) => [template.index, template.variant === 'custom' && template.name, template.enabled].join(' '))
      .sort();
  const before = show();
  mockCall.mockRejectedValue(new Error('refused'));
  dispatch(ReportTemplateOptimisticActions.addOperation(operation));
  // Nothing was awaited since the dispatch, so this result can't depend on an answer from the back
  // end.
  expect(show()).toEqual(expected);
  await settle();
  // The operation's name completes the method's: 'edit' has to call `editReportTemplate`, exactly
  // once. After the refusal the lines are what they were before.
  expect([mockCall.mock.calls, show()]).toEqual([[[`${name}ReportTemplate`, payload]], before]);
});

const addition = { poolId: 'site', schemaId: 'visits', name: 'New', forceAdd: false };
// A row has the back end's answer, the type of the alert and the error left in the loader. The
// mocked translation joins the key and its values, hence 'templateAddFailureUnknownTags size,
// kind'.
test.each([
  ['a file that fits', { success: true }, 'success', undefined],
  [
    'a file with unknown tags',
    { success: false, unknownTags: ['size', 'kind'] },
    'error',
    new Error('templateAddFailureUnknownTags size, kind'),
  ],
  ['a file that is refused for no reason', { success: false }, 'error', new Error('')],
])('%s', async (_case, answer, alertType, error) => {
  // The other call is the request for an upload path, which comes first and gets a target for the
  // file.
  mockCall.mockImplementation(async (name) =>
    name === 'addReportTemplate' ? answer : { storagePath: 'place', uploadUrl: 'url' },
  );
  dispatch(ReportTemplateActions.addReportTemplate({ ...addition, file }));
  await settle();
  expect(mockUpload.mock.calls).toEqual([[{ file, storagePath: 'place', uploadUrl: 'url' }]]);
  // The confirmation names the stored file by its path and no longer contains the file itself.
  expect(mockCall.mock.calls.at(-1)).toEqual(['addReportTemplate', { ...addition, storagePath: 'place' }]);
  const { alert, loader } = store.getState();
  expect([alert.type, loader[generateAddReportTemplateLoaderId('visits')]?.error]).toEqual([alertType, error]);
});

test('of two files in a row for a template only the second takes its place', async () => {
  mockCall.mockImplementation(async (name) =>
    name === 'editCustomReportTemplateFile' ? { success: true } : { storagePath: name, uploadUrl: 'url' },
  );
  const replace = (filename: string) =>
    dispatch(
      ReportTemplateActions.editReportTemplateFile({
        reportTemplateId: 'b',
        file: { ...file, filename },
        forceAdd: true,
      }),
    );
  // There is no pause between the two, so the first is still waiting for its upload path when the
  // second cancels it.
  replace('first.docx');
  replace('second.docx');
  await settle();
  expect(mockUpload.mock.calls).toMatchObject([[{ file: { filename: 'second.docx' } }]]);
  // Filtered by name, because both replacements may have asked for an upload path.
  expect(mockCall.mock.calls.filter(([name]) => name === 'editCustomReportTemplateFile')).toHaveLength(1);
  expect(store.getState().loader[generateEditReportTemplateFileLoaderId('b')]?.status).toBe('success');
});
