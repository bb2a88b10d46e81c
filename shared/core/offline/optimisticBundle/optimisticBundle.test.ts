/*
 * Runs the bundle's reducer, saga and selectors in the app's store against a back end that the
 * tests play themselves. Each call is noted in `calls` and leaves a function in `answers`, with
 * which `answer` later settles it; `receive` stands for a snapshot of the whole collection. Times
 * are small numbers of milliseconds, so that it is plain whether a note is older than an answer.
 * The store is shared by the tests, which is why each starts by emptying it.
 */
import { combineReducers, createAction, createReducer } from '@reduxjs/toolkit';
import { eventually } from '../../../../testing/eventually';
import { NetworkError } from '../../backend/errors';
import { type AlertSlice, alertReducers } from '../../modules/alert';
import { UserActions } from '../../modules/user/actions';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { createOperation, createOperationOnMultiple, createOptimisticReduxBundle, type Operation } from '.';
import type { OptimisticState } from './types';

type Note = { id: string; text: string; place: number; updatedAt: Date };
type Notes = Readonly<Record<string, Note>>;
type State = AlertSlice & { notes: { data: Notes; optimistic: OptimisticState } };

/**
 * Oldest first. A number resolves the call with that time as `updatedAt`, an error rejects it.
 */
const answers: ((time: number | Error) => void)[] = [];
const calls: string[] = [];
const call = ({ type, payload }: Operation) => {
  calls.push(`${type} ${JSON.stringify(payload)}`);
  return new Promise<{ updatedAt: Date }>((resolve, reject) => {
    answers.push((time) => (time instanceof Error ? reject(time) : resolve({ updatedAt: new Date(time) })));
  });
};

const append = createOperation({
  type: 'append',
  optimistic: (note: Note, { payload }: Operation<{ targetId: string; text: string }>) => ({
    ...note,
    text: note.text + payload.text,
  }),
  call,
});
const remove = createOperation({
  type: 'remove',
  // Null takes the note out of what the selectors give.
  optimistic: (_note: Note, _operation: Operation<{ targetId: string }>) => null,
  call,
});
const reorder = createOperationOnMultiple({
  type: 'reorder',
  // Without a `targetId` in the payload this is offered to every note; one that `places` doesn't
  // name keeps its place.
  optimistic: (note: Note, { payload }: Operation<{ places: Readonly<Record<string, number>> }>) => ({
    ...note,
    place: payload.places[note.id] ?? note.place,
  }),
  call,
});

const set = createAction<readonly Note[]>('set');
const { actions, delaySnapshot, operations, reducer, saga, selectors } = createOptimisticReduxBundle(
  'Note',
  [append, remove, reorder],
  ({ id }: Note) => id,
  set,
  ({ notes }: State) => notes.optimistic,
  ({ notes }: State) => notes.data,
);

const store = getStore<State>();
/**
 * Lets the promise callbacks that are already queued run, and with them the saga's next steps.
 */
const settle = () => new Promise(setImmediate);
const add = (operation: Operation) => store.dispatch(actions.addOperation(operation));
/**
 * Notes that are left out are gone from the store afterwards.
 */
const receive = (...notes: readonly [id: string, text: string, time: number, place?: number][]) =>
  store.dispatch(set(notes.map(([id, text, time, place = 0]) => ({ id, text, place, updatedAt: new Date(time) }))));
const answer = async (time: number | Error) => {
  // With no call waiting, this only lets things settle.
  answers.shift()?.(time);
  await settle();
};
const textOf = (id: string) => selectors.selectBuilt(id)(store.getState())?.text;
const pendingCount = () => store.getState().notes.optimistic.operations.length;

beforeAll(() => {
  const data = createReducer<Notes>({}, (builder) => {
    builder.addCase(set, (_, { payload }) => Object.fromEntries(payload.map((note) => [note.id, note])));
  });
  injectReducer('alert', alertReducers);
  injectReducer('notes', combineReducers({ data, optimistic: reducer }));
  injectSaga(saga);
});
beforeEach(async () => {
  // An answer can set off the next call, hence the loop. `calls` is emptied after it, since those
  // calls are noted too.
  while (answers.length > 0) await answer(0);
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  calls.length = 0;
  receive(['a', 'a', 1], ['b', 'b', 1]);
});

test('edits show at once and in order, and stay until a snapshot contains them', async () => {
  add(operations.append.create({ targetId: 'a', text: '1' }));
  add(operations.append.create({ targetId: 'a', text: '2' }));
  // Both edits show, but the second isn't sent until the first is answered.
  expect([textOf('a'), textOf('b'), calls.length]).toEqual(['a12', 'b', 1]);
  await answer(5);
  expect([textOf('a'), calls.length]).toEqual(['a12', 2]);
  // Time 2 is before the answer's 5, so the first edit is still laid over "a".
  receive(['a', 'a', 2], ['b', 'b', 1]);
  expect(textOf('a')).toBe('a12');
  // Time 5 equals the answer's, which counts as contained: only "2" is added to "a1", and one
  // operation is left.
  receive(['a', 'a1', 5], ['b', 'b', 1]);
  expect([textOf('a'), pendingCount()]).toEqual(['a12', 1]);
  // The snapshot may also come before the answer.
  receive(['a', 'a12', 6], ['b', 'b', 1]);
  // The stored note already has time 6, so the edit is over as soon as it is answered.
  await answer(6);
  expect([textOf('a'), pendingCount()]).toEqual(['a12', 0]);
});

test('an edit that got lost on its way is sent again, and stays on the screen', async () => {
  add(operations.append.create({ targetId: 'a', text: '1' }));
  // A lost request is no refusal: the edit stays. The repeated call is left open, for the next
  // `beforeEach` to answer.
  await answer(new NetworkError('lost', { path: '', elapsedDurationMs: 0, cause: undefined }));
  expect(textOf('a')).toBe('a1');
  await eventually(() => expect(calls).toHaveLength(2), 3000);
});

test('what is refused goes away again, and people learn of it', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  add(operations.remove.create({ targetId: 'a' }));
  add(operations.append.create({ targetId: 'b', text: '!' }));
  expect(Object.keys(selectors.selectAllBuilt(store.getState()))).toEqual(['b']);
  await answer(new Error('refused'));
  // Only the deletion is taken back; the edit of "b" waits for an answer of its own.
  expect([textOf('a'), textOf('b'), store.getState().alert.type]).toEqual(['a', 'b!', 'error']);
  await answer(new Error('refused'));
  expect(textOf('b')).toBe('b');
});

test('a deletion is over when the entity is gone', async () => {
  add(operations.remove.create({ targetId: 'a' }));
  await answer(5);
  // The note is still there with time 1, before the answer's 5, so the deletion goes on hiding it.
  receive(['a', 'a', 1], ['b', 'b', 1]);
  expect(textOf('a')).toBeUndefined();
  // There is no time left to compare: the absence of the note ends the operation.
  receive(['b', 'b', 1]);
  expect(pendingCount()).toBe(0);
});

test('an edit of several entities is over when those that it changes are up to date', async () => {
  add(operations.reorder.create({ places: { a: 2 } }));
  const places = () => Object.values(selectors.selectAllBuilt(store.getState())).map(({ place }) => place);
  expect(places()).toEqual([2, 0]);
  await answer(5);
  expect([places(), pendingCount()]).toEqual([[2, 0], 1]);
  // "b" stays at time 1 without holding up the end, as the edit doesn't change it.
  receive(['a', 'a', 5, 2], ['b', 'b', 1]);
  expect([places(), pendingCount()]).toEqual([[2, 0], 0]);
});

test('an entity stays the same object while nothing about it changes', async () => {
  add(operations.append.create({ targetId: 'a', text: '1' }));
  const built = selectors.selectBuilt('a')(store.getState());
  add(operations.append.create({ targetId: 'b', text: '1' }));
  await answer(5);
  // The edit of "b" and the answer change the state, but neither the stored "a" nor the operations
  // over it, so the view kept for it is given again.
  expect(selectors.selectBuilt('a')(store.getState())).toBe(built);
});

test('edits of somebody who has signed out are not sent', async () => {
  add(operations.append.create({ targetId: 'a', text: '1' }));
  add(operations.append.create({ targetId: 'a', text: '2' }));
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  // This answers the first call, which was already out; the second edit must not follow it.
  await answer(5);
  expect([calls.length, textOf('a')]).toEqual([1, 'a']);
});

test('a snapshot of a part is stored by an action of its own', async () => {
  add(operations.append.create({ targetId: 'a', text: '1' }));
  await answer(5);
  // The note's time matches the answer, so "a1" is now the stored text with nothing laid over it.
  injectSaga(() => delaySnapshot(set, [{ id: 'a', text: 'a1', place: 0, updatedAt: new Date(5) }]));
  expect([textOf('a'), pendingCount()]).toEqual(['a1', 0]);
});
