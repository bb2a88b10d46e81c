/*
 * Runs the form sagas and reducers in the real store, with the back end, the documents and the
 * storage replaced by mocks. Tests dispatch actions, let pending promises settle and read the
 * state back. The store is shared and keeps its contents from one test to the next, while mockCall
 * starts afresh.
 */
import type { KizeoForm } from '../../domain/pool';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { type LoaderSlice, loaderReducers } from '../loader';
import { UserActions } from '../user/actions';
import {
  disconnectKizeoForms,
  type FormSlice,
  formReducers,
  formSagas,
  kizeoFormLoaderId,
  loadKizeoForms,
  selectPoolForms,
  stopLoadingKizeoForms,
  subscribeToForms,
} from '.';

/**
 * Holds an entry for a pool just while its subscription is open, so a size of 0 means that
 * following has ended.
 */
const mockDeliver = new Map<string, (forms: readonly KizeoForm[]) => void>();
const mockCall = jest.fn<Promise<unknown>, [name: string, payload: { formIds?: readonly string[] }]>();
jest.mock('platform/storage', () => ({ storage: { getItem: async () => undefined, setItem: async () => {} } }));
// Whatever method is asked for, its name becomes the first argument: Api.loadKizeoForms(payload)
// calls mockCall('loadKizeoForms', payload).
jest.mock('../../backend/api', () => ({
  Api: new Proxy({}, { get: (_, name: string) => (payload: object) => mockCall(name, payload) }),
}));
jest.mock('../../backend/documents', () => ({
  Firestore: {
    subscribeToKizeoForms(poolId: string, deliver: () => void) {
      mockDeliver.set(poolId, deliver);
      return () => mockDeliver.delete(poolId);
    },
  },
}));

const { dispatch, getState } = getStore<FormSlice & LoaderSlice>();
const settle = () => new Promise((resolve) => setTimeout(resolve, 5));
const linked: KizeoForm = { id: 'a', type: 'kizeo', name: 'Safety', kizeoFormId: '7' };
const load = async () => {
  dispatch(loadKizeoForms({ poolId: 'acme' }));
  await settle();
};
const loader = () => getState().loader[kizeoFormLoaderId];
/**
 * Integer-like keys are listed in ascending order, so the form with id '0' comes first whatever
 * the order of loading.
 */
const candidates = () => Object.values(getState().form.candidateForms.entities);

beforeAll(() => {
  jest.spyOn(console, 'error').mockImplementation();
  injectReducer('loader', loaderReducers);
  injectReducer('form', formReducers);
  injectSaga(formSagas);
});
beforeEach(() => {
  mockCall.mockReset();
});

test('the linked forms of a pool are followed until it is unlinked, and stay until the user leaves', async () => {
  dispatch(subscribeToForms({ poolId: 'acme' }));
  expect(selectPoolForms('acme')(getState())).toBeUndefined();
  mockDeliver.get('acme')?.([linked]);
  // The workflow has to catch this refusal, and the forms stay because unsubscribing changes no
  // state.
  mockCall.mockRejectedValue(new Error('refused'));
  dispatch(disconnectKizeoForms({ poolId: 'acme' }));
  expect([mockDeliver.size, mockCall.mock.calls]).toEqual([0, [['disconnectKizeoForms', { poolId: 'acme' }]]]);
  await settle();
  expect(selectPoolForms('acme')(getState())).toEqual([linked]);
  dispatch(UserActions.userDisconnectedFromFirebase());
  expect(selectPoolForms('acme')(getState())).toBeUndefined();
});

/**
 * Ids run from '0' to '249' under one name, so only the id tells the forms apart.
 */
const account = Array.from({ length: 250 }, (_, index) => ({ name: 'Safety', kizeo: { formId: `${index}` } }));

test('the forms of an account come first, then a hundred at a time whether they are ready', async () => {
  mockCall.mockImplementation(async (name, { formIds = [] }) => {
    if (name === 'loadKizeoForms') return { forms: account };
    // What the outside app refuses to tell of some keeps it from nothing else.
    if (formIds.includes('0')) return { errorMessage: 'busy', configurations: [] };
    // The extra id matches no form and must not add one: the count below stays at 250.
    return { configurations: [...formIds, 'unknown'].map((formId) => ({ formId, isConfigured: true })) };
  });
  await load();
  // The first call lists the account and has no ids; the 250 ids then go out as 100, 100 and 50.
  expect(mockCall.mock.calls.map(([, { formIds }]) => formIds?.length)).toEqual([undefined, 100, 100, 50]);
  expect(candidates()).toHaveLength(250);
  // The batch with id '0' was refused, which leaves 250 - 100 = 150.
  expect(candidates().filter(({ isConfigured }) => isConfigured)).toHaveLength(150);
  expect(loader()?.status).toBe('success');
});

test('whoever stops waiting keeps what has come, and nothing more is asked for', async () => {
  let answer = (_: object) => {};
  mockCall.mockResolvedValueOnce({ forms: account });
  // The first batch stays open until the test answers it, after the stop.
  mockCall.mockImplementationOnce(() => new Promise((resolve) => (answer = resolve)));
  await load();
  dispatch(stopLoadingKizeoForms());
  answer({ configurations: [{ formId: '0', isConfigured: true }] });
  await settle();
  expect([mockCall.mock.calls.length, candidates().length, candidates()[0]]).toEqual([2, 250, account[0]]);
});

test.each([
  ['refuses', async () => ({ errorMessage: 'No such key', forms: [] })],
  ['is out of reach', () => Promise.reject(new Error('No such key'))],
])('where the outside app %s there is nothing to choose from', async (_case, answer) => {
  mockCall.mockImplementation(answer);
  await load();
  // The 250 forms of the test before are gone because a load empties the list first.
  expect([candidates(), loader()]).toMatchObject([[], { status: 'failure', error: { message: 'No such key' } }]);
});
