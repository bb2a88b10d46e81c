/*
 * Runs returnRefusedWork against a mocked store with a fixed queue of tasks and looks at what it
 * hands to returnUnsent. The cases differ in the refused task, the error and whether the
 * conversation is gone.
 */
import { HttpError } from '../../backend/errors';
import { ExplainedError } from '../../offline/errorStrategy';
import { OFFLINE_REDUCER_KEY } from '../../offline/offlineState';
import type { OfflineTask } from '../../offline/types';
import { returnRefusedWork } from './returnRefusedWork';

const photo = { path: 'file:///documents/wall.jpg' };
const write = (id: string, value: string) => ({
  roomId: 'site',
  editions: [{ id, properties: [['notes', { columnType: 'longText', value }]] }],
});
/**
 * The order matters: both edits of new write the same field, and the later one wins, so Cracked
 * comes back and Cra doesn't. The last task belongs to another room and depends on another record,
 * so it stays out of every result.
 */
const tasks = [
  ['edit', ['old'], write('old', 'Wet')],
  ['create', ['new'], { roomId: 'site', ids: ['new'], properties: [{ size: { columnType: 'number', value: 12 } }] }],
  ['edit', ['new'], write('new', 'Cra')],
  ['edit', ['new'], write('new', 'Cracked')],
  ['addAttachment', ['new'], { roomId: 'site', id: 'new', files: [photo] }],
  ['edit', ['far'], { ...write('far', 'Elsewhere'), roomId: 'shed' }],
].map(([name, dependencies, payload]) => ({ name, dependencies, payload }) as OfflineTask);

const operations = tasks.map((task) => ({ task }));
const mockState = { [OFFLINE_REDUCER_KEY]: { features: { ModularFolder: { operations } } } };
// Jest hoists these mocks above the imports and lets their factories use outer variables only if
// the names start with mock. The values are read inside the returned functions, when they have
// been assigned.
jest.mock('../../runtime/store', () => ({
  ...jest.requireActual('../../runtime/store'),
  getStore: () => ({ getState: () => mockState }),
}));
let mockIsGone = false;
jest.mock('../sending/isConversationGone', () => ({
  ...jest.requireActual('../sending/isConversationGone'),
  isConversationGone: async () => mockIsGone,
}));
jest.mock('../room/roomOrCardSelectors', () => ({ selectRoomTitle: () => () => 'Riverside' }));
const mockReturn = jest.fn();
jest.mock('../sending/returnUnsent', () => ({ returnUnsent: (...given: unknown[]) => mockReturn(...given) }));

const missing = new HttpError(404, 'Not found');
// With the conversation gone, tasks are picked by room, which includes Wet. With only the new
// record refused, they are picked by their dependency on its id, which leaves Wet out.
test.each<[string, OfflineTask | undefined, unknown, isGone: boolean, words: string[] | undefined]>([
  ['is all that waits for a conversation that is gone', tasks[0], missing, true, ['Wet', '12', 'Cracked']],
  ['is what was for a new record that is refused', tasks[1], missing, false, ['12', 'Cracked']],
  ['is nothing that the back end has kept', tasks[0], new ExplainedError('', { cause: missing }), false, undefined],
])('what comes back to its author %s', async (_, task, error, isGone, otherWords) => {
  mockIsGone = isGone;
  mockReturn.mockClear();
  await returnRefusedWork(task as OfflineTask, error);
  const returned = { otherWords, otherPaths: [photo.path] };
  // The third argument holds what is returned. Undefined words stand for no call at all, which an
  // empty list of calls proves.
  expect(mockReturn.mock.calls.map(([, , loss]) => loss)).toEqual(
    otherWords ? [expect.objectContaining(returned)] : [],
  );
});
