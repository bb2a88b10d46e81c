/*
 * Runs the hook against a small store that holds nothing but the sign-in state, with a mocked
 * confirmation. Dispatching detect signs the user in from outside, as a phone does that reads the
 * code by itself.
 */
import { configureStore, createAction } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import { IdentityError } from 'platform/identity/identityError';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { useConfirmationCode } from './useConfirmationCode';

const mockConfirm = jest.fn<Promise<void>, [string]>();
jest.mock('src/navigation', () => ({
  useNavigationService: () => ({ getConfirmation: () => ({ confirm: mockConfirm }) }),
  useIsInFront: () => () => true,
  // Returns the fallbacks, so the hook works with an empty number and exists as false.
  useRouteService: () => ({ getParam: (_: string, fallback: unknown) => fallback }),
}));

const detect = createAction('detect');

async function enterCode() {
  const toasts: unknown[] = [];
  const store = configureStore({
    reducer: (state = { user: { authState: 'signedOut' } }, action) => {
      // Success messages are caught by their action type. The test that expects one of them proves
      // that this string fits, without which expecting none would mean little.
      if (action.type === '@alert/SUCCESS_SHOW') toasts.push(action.payload);
      return detect.match(action) ? { user: { authState: 'signedIn' } } : state;
    },
  });
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
  const hook = await renderHook(useConfirmationCode, { wrapper });
  return { hook, toasts, detectCode: () => act(async () => void store.dispatch(detect())) };
}

test('people hear that the phone has read the code, unless they have typed it themselves', async () => {
  const waiting = await enterCode();
  await waiting.detectCode();
  expect(waiting.toasts).toHaveLength(1);

  mockConfirm.mockRejectedValueOnce(new IdentityError('invalid-code', 'Wrong'));
  // The refused attempt sets hasTried, and that alone keeps the later sign-in from being
  // announced.
  const typing = await enterCode();
  await act(() => typing.hook.result.current.confirm());
  expect(typing.hook.result.current).toMatchObject({ code: '', isBusy: false, error: expect.any(String) });
  await typing.detectCode();
  expect(typing.toasts).toHaveLength(0);
});

test.each(['invalid-code', 'code-expired', 'too-many-requests'] as const)(
  'a code that is refused as %s is explained in the language of the app',
  async (reason) => {
    mockConfirm.mockRejectedValueOnce(new IdentityError(reason, 'In English'));
    const { hook } = await enterCode();
    await act(() => hook.result.current.confirm());
    // Rules out both an empty message and the raw English one. The reason too-many-requests has no
    // text among the hook's refusals and takes the general way through getOwnMessage.
    expect(hook.result.current.error).not.toMatch(/^(In English)?$/);
  },
);

test('nobody is asked for the code again once it has let them in, however long the app takes to open', async () => {
  jest.useFakeTimers();
  // The reset also forgets the calls of earlier tests, which the count of one below depends on.
  mockConfirm.mockReset().mockResolvedValue();
  const { hook, detectCode } = await enterCode();
  await act(() => hook.result.current.confirm());
  await detectCode();
  // Far beyond the 5000 ms after which the settling timer ends. What keeps the hook busy now is
  // the signed-in state, so the second confirm returns before it reaches the mock.
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(hook.result.current.isBusy).toBe(true);
  await act(() => hook.result.current.confirm());
  expect(mockConfirm).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});
