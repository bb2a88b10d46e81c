/*
 * Tests the name field with a real store and query client, where only the backend's answer is
 * mocked. Owner holds the name as a form would, and the last value given to setIsSubmitDisabled
 * says whether the name can be used. Fake timers play the pause after typing and the slow server.
 * Texts are looked up by their translation keys.
 */
import { configureStore } from '@reduxjs/toolkit';
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Provider } from 'react-redux';
import { Api } from 'shared/core/backend/api';
import { alertReducers } from 'shared/core/modules/alert';
import { appReducers, updateNetworkState } from 'shared/core/modules/app';
import { WorkspaceNameInput } from './WorkspaceNameInput';

jest.mock('shared/core/backend/api', () => ({ Api: { isWorkspaceNameTaken: jest.fn() } }));
const isTaken = jest.mocked(Api.isWorkspaceNameTaken);

const store = configureStore({ reducer: { alert: alertReducers, app: appReducers } });
/**
 * Without retries one rejection is a final failure, and with an endless gcTime the answers stay
 * cached. The client serves all the tests, so each test writes names of its own.
 */
const queryClient = new QueryClient({
  defaultOptions: { queries: { retry: false, gcTime: Number.POSITIVE_INFINITY } },
});
const setSubmitDisabled = jest.fn();

function Owner() {
  const [name, setName] = useState('');
  return <WorkspaceNameInput name={name} setName={setName} submit={() => {}} setIsSubmitDisabled={setSubmitDisabled} />;
}

const write = (text: string) => fireEvent.changeText(screen.getByLabelText('newWorkspace.input'), text);
/** Long enough for people to have stopped writing, and then for the answer. */
async function wait(): Promise<void> {
  // Separate steps, each in act, let React render in between: a timer set by one render can run
  // out in the next step. Together they make 1,200 ms.
  for (const milliseconds of [1000, 100, 100]) await act(() => jest.advanceTimersByTimeAsync(milliseconds));
}
/**
 * Before the first call there is no last call, and that counts as not usable.
 */
const isUsable = () => setSubmitDisabled.mock.lastCall?.[0] === false;

beforeEach(async () => {
  // Must come before the render, so that timers set on mount are fake as well.
  jest.useFakeTimers();
  isTaken.mockReset();
  await render(
    <Provider store={store}>
      <QueryClientProvider client={queryClient}>
        <Owner />
      </QueryClientProvider>
    </Provider>,
  );
});
afterEach(() => {
  jest.useRealTimers();
});

test('a name can be used once it has been asked for and is free', async () => {
  isTaken.mockImplementation(async (name) => name === 'acme');
  expect(isUsable()).toBe(false);
  await write('ac');
  await wait();
  // 'ac' breaks a rule for names, so the server isn't asked about it.
  expect(isTaken).not.toHaveBeenCalled();
  await write('acme');
  await wait();
  expect(screen.getByText('newWorkspace.nameTaken')).toBeTruthy();
  expect(isUsable()).toBe(false);

  await write('acme-2');
  expect(screen.getByText('newWorkspace.checkingAvailability')).toBeTruthy();
  // The last answer was for another name.
  expect(isUsable()).toBe(false);
  await wait();
  expect(screen.getByText('newWorkspace.nameAvailable')).toBeTruthy();
  expect(isUsable()).toBe(true);
});

test('without an answer it says so, and asks again when the network is back', async () => {
  const setOnline = (isInternetReachable: boolean) =>
    act(async () => void store.dispatch(updateNetworkState({ isInternetReachable, networkType: 'non-cellular' })));
  // Offline before anything is written, so that coming back is a change the field can notice.
  await setOnline(false);
  isTaken.mockRejectedValueOnce(new Error('offline')).mockResolvedValue(false);
  await write('dupont');
  await wait();
  expect(screen.getByText('serverError')).toBeTruthy();
  expect(store.getState().alert).toMatchObject({ type: 'error', title: 'serverError' });
  expect(isUsable()).toBe(false);
  await setOnline(true);
  await wait();
  expect(isUsable()).toBe(true);
});

test('nobody waits long without a word, and a late answer counts all the same', async () => {
  let answer = (_isTaken: boolean): void => {};
  isTaken.mockReturnValue(
    new Promise((resolve) => {
      // The executor runs at once, so answer already settles the promise when the test calls it.
      answer = resolve;
    }),
  );
  await write('dupont-2');
  await wait();
  expect(screen.getByText('newWorkspace.checkingAvailability')).toBeTruthy();
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  expect(screen.getByText('serverError')).toBeTruthy();
  // Giving up the wait didn't give up the request: its answer replaces the error already shown.
  answer(false);
  await wait();
  expect(screen.getByText('newWorkspace.nameAvailable')).toBeTruthy();
  expect(isUsable()).toBe(true);
});
