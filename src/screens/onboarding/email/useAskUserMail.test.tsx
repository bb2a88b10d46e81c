/*
 * Runs the hook against a store that only remembers the last action, with the backend, the sign-in
 * and analytics replaced by mocks. Each test prepares one answer, submits once and compares
 * hasError and the last action with what it expects.
 */
import { configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import { identity } from 'platform/identity';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { Api } from 'shared/core/backend/api';
import { HttpError, NetworkError } from 'shared/core/backend/errors';
import { showError } from 'shared/core/modules/alert';
import { UserActions } from 'shared/core/modules/user';
import { useAskUserMail } from './useAskUserMail';

jest.mock('platform/identity', () => ({
  identity: { signInWithCustomToken: jest.fn(), onIdentityChange: () => () => {} },
}));
jest.mock('shared/core/runtime/analytics', () => ({ trackEvent: jest.fn() }));
jest.mock('shared/core/backend/api', () => ({ Api: { setOwnMail: jest.fn() } }));
// Runs the request once and passes its outcome through, so a rejection reaches the hook at the
// first attempt.
jest.mock('shared/core/backend/untilAnswered', () => ({ untilAnswered: (ask: () => unknown) => ask() }));

/**
 * Shared by the tests and not reset between them. The comparisons hold because each submit here
 * ends in a dispatch that overwrites it.
 */
let last: UnknownAction | undefined;
const store = configureStore({
  reducer: (_, action: UnknownAction) => {
    last = action;
    return null;
  },
});
const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;

/**
 * Submits the initial, untouched address, as the mocks decide the outcome and not the input. The
 * busy state must be over after success and failure alike.
 */
async function submit() {
  const { result } = await renderHook(useAskUserMail, { wrapper });
  await act(() => result.current.submit());
  expect(result.current.isBusy).toBe(false);
  return result.current.hasError;
}

test('the address counts once the person is signed in anew with it', async () => {
  const user = { uid: 'ann', email: 'ann@acme.example', phoneNumber: '+44' };
  jest.mocked(Api.setOwnMail).mockResolvedValueOnce({ newAuthToken: 'T' });
  // providerIds is there to be left out: the action is compared with user, which lacks it.
  jest.mocked(identity.signInWithCustomToken).mockResolvedValueOnce({ ...user, providerIds: ['phone'] });
  expect(await submit()).toBe(false);
  expect(identity.signInWithCustomToken).toHaveBeenCalledWith('T');
  expect(last).toEqual(UserActions.userConnectedToFirebase({ userAuth: user }));
});

/**
 * The code given here is what the hook looks up as errorCode.
 */
const refusal = (code: string) => new HttpError(400, 'No', { code });

// Two codes have a text of their own, an unknown one falls back to emailError, and a network
// failure brings a message as well. The toasts are compared by translation key.
test.each([
  [refusal('MailAlreadySetOnAnotherAccount'), { title: 'onboarding.emailAlreadyTaken' }],
  [refusal('MalformedEmailAddress'), { title: 'onboarding.malformedEmail' }],
  [refusal('Other'), { title: 'emailError' }],
  [
    new NetworkError('Failed to fetch', { path: '/', elapsedDurationMs: 1, cause: undefined }),
    { title: 'offlineDefaultTitle', message: 'offlineDefaultMessage' },
  ],
])('%j is told as %j', async (error, toast) => {
  jest.mocked(Api.setOwnMail).mockRejectedValueOnce(error);
  expect(await submit()).toBe(true);
  expect(last).toEqual(showError(toast));
});
