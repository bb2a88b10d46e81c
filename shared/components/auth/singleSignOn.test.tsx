import { createStore, type Store, type UnknownAction } from '@reduxjs/toolkit';
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { Api } from 'shared/core/backend/api';
import type { Auth } from 'shared/core/modules/actor';
import { type AppState, appReducers, updateInviteState, updateNetworkState } from 'shared/core/modules/app';
import type { AuthenticationFlow } from './authenticationFlow';
import { useRefreshSSOConnection } from './useRefreshSSOConnection';
import { useShouldElevateToSSO } from './useShouldElevateToSSO';

let mockAuth: Auth | undefined;
jest.mock('shared/core/modules/actor', () => ({ useAuth: () => mockAuth }));
jest.mock('shared/core/backend/api', () => ({
  Api: { getAuthenticationFlow: jest.fn(), refreshSsoConnection: jest.fn() },
}));

const DAY = 24 * 60 * 60 * 1000;
const actions: string[] = [];
let store: Store<{ app: AppState }>;
const createWrapper = (skippedAt?: string) => {
  const memory = { shared: { ssoLinkSkippedAt: skippedAt } };
  store = createStore((state, action: UnknownAction) => {
    actions.push(action.type);
    return { memory, app: appReducers(state?.app, action) };
  });
  const queryClient = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  return ({ children }: PropsWithChildren) => (
    <QueryClientProvider client={queryClient}>
      <Provider store={store}>{children}</Provider>
    </QueryClientProvider>
  );
};
const ann: Auth = { id: 'ann', email: 'ann@acme.example', providerId: 'password' };
const settle = () => act(() => jest.advanceTimersByTimeAsync(10));

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockImplementation();
  actions.length = 0;
});
afterEach(() => jest.useRealTimers());

describe('whether people have to secure their account', () => {
  const acme = { id: 'oidc.acme', name: 'Acme ID' };
  const ago = (time: number) => new Date(Date.now() - time).toISOString();
  const cases: [string, Partial<Auth>, AuthenticationFlow['provider'] | Error, number | undefined, boolean][] = [
    ['with a password where the company has its own sign-in', {}, acme, undefined, true],
    ['without an address', { email: null }, acme, undefined, false],
    ['without such a company', {}, false, undefined, false],
    ['with a company whose sign-in speaks something else', {}, { ...acme, id: 'saml.acme' }, undefined, false],
    ['through that very sign-in', { providerId: 'oidc.acme' }, acme, undefined, false],
    ['where nobody knows', {}, new Error('No answer'), undefined, false],
    ['who said "not now" an hour ago', {}, { ...acme, skippable: true }, DAY / 24, false],
    ['who said so more than a day ago', {}, { ...acme, skippable: true }, DAY + 1000, true],
    ['who said so, but have no choice any more', {}, acme, DAY / 24, true],
  ];
  test.each(cases)('%s', async (_, auth, provider, skippedBefore, expected) => {
    mockAuth = { ...ann, ...auth };
    jest.mocked(Api.getAuthenticationFlow).mockImplementation(async () => {
      if (provider instanceof Error) throw provider;
      return { user: { shouldResetPassword: false }, provider, linked: false };
    });
    const wrapper = createWrapper(skippedBefore === undefined ? undefined : ago(skippedBefore));
    const hook = await renderHook(useShouldElevateToSSO, { wrapper });
    expect(hook.result.current).toBe(false);
    await settle();
    expect(hook.result.current).toBe(expected);
  });
});

test('who starts without network, or joins a company later on, comes under its rules as well', async () => {
  mockAuth = ann;
  const answer = { user: { shouldResetPassword: false }, linked: false };
  const ask = jest.mocked(Api.getAuthenticationFlow).mockReset();
  ask.mockRejectedValueOnce(new Error('No answer'));
  ask.mockResolvedValueOnce({ ...answer, provider: false });
  ask.mockResolvedValueOnce({ ...answer, provider: { id: 'oidc.acme', name: 'Acme ID' } });
  const hook = await renderHook(useShouldElevateToSSO, { wrapper: createWrapper() });
  const tell = async (action: UnknownAction) => {
    await act(async () => void store.dispatch(action));
    await settle();
    return [ask.mock.calls.length, hook.result.current];
  };
  const report = (isInternetReachable: boolean) =>
    tell(updateNetworkState({ isInternetReachable, networkType: 'non-cellular' }));
  expect(await report(false)).toEqual([1, false]);
  expect(await report(true)).toEqual([2, false]);
  expect(
    await tell(updateInviteState({ status: 'joined', type: 'pool', poolId: 'acme', poolName: 'Acme', key: 'k' })),
  ).toEqual([3, true]);
});

test('the company is asked every half hour, and people hear that it has ended their sign-in', async () => {
  const refresh = jest.mocked(Api.refreshSsoConnection).mockReset();
  mockAuth = ann;
  const hook = await renderHook(useRefreshSSOConnection, { wrapper: createWrapper() });
  await settle();
  expect(refresh).not.toHaveBeenCalled();

  refresh.mockRejectedValueOnce(new Error('No answer')).mockResolvedValueOnce({ shouldLogout: false });
  mockAuth = { ...ann, providerId: 'oidc.acme' };
  await hook.rerender({});
  await settle();
  expect(refresh).toHaveBeenCalledTimes(1);
  await act(() => jest.advanceTimersByTimeAsync(30 * 60 * 1000));
  expect(refresh).toHaveBeenCalledTimes(2);
  expect(actions).toHaveLength(1);

  refresh.mockResolvedValueOnce({ shouldLogout: true });
  await act(() => jest.advanceTimersByTimeAsync(30 * 60 * 1000));
  expect(actions.slice(1)).toEqual(['@alert/INFO_SHOW', '@user/DISCONNECT_USER_COMMAND']);

  mockAuth = undefined;
  await hook.rerender({});
  await act(() => jest.advanceTimersByTimeAsync(DAY));
  expect(refresh).toHaveBeenCalledTimes(3);
});
