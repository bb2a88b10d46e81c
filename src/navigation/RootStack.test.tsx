/*
 * Renders RootStack over a store that the tests fill by hand, and checks which route comes up.
 * Screens are mocked to print their route's name, so a single capitalised word on screen tells the
 * route. `show` sets the state and then mounts, while `set` changes it under a stack already
 * mounted; both run the fake timers out, so that waits end at once.
 */
import { SafeAreaProviderCompat } from '@react-navigation/elements';
import { NavigationContainer } from '@react-navigation/native';
import { configureStore } from '@reduxjs/toolkit';
import { act, render, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import type { AppState } from 'shared/core/modules/app';
import type { LoginState } from 'shared/core/modules/login';
import type { PoolState } from 'shared/core/modules/pool';
import type { UserState } from 'shared/core/modules/user';
import { invalidateStartTimeTracking } from 'shared/core/runtime/startTracking';
import { PortalProvider } from 'shared/uiKit';
import { RootStack } from './RootStack';

/** Each route shows its own name. */
const mockShow = (name: string) => <Text>{name}</Text>;
const mockOptions = { headerShown: false };
jest.mock('./useScreens', () => ({
  useScreens: () => (name: string) => ({ Component: () => mockShow(name), NavigationOptions: mockOptions }),
}));
jest.mock('src/screens/conversation/carousels/StackCarousels', () => ({ StackCarousels: () => null }));
jest.mock('src/screens/menu', () => ({ AppMenu: () => null }));
// Detour calls this when it mounts, so its calls tell whether the stack took a detour.
jest.mock('shared/core/runtime/startTracking', () => ({ invalidateStartTimeTracking: jest.fn() }));
const mockShowAlert = jest.fn();
// Jest lifts this call above the imports, and the factory runs while they load, before
// mockShowAlert has its value. The arrow function looks it up at the time of the alert instead.
jest.mock('platform/alerts', () => ({ alerts: { show: (alert: object) => mockShowAlert(alert) } }));
let mockShouldElevate = false;
jest.mock('shared/components/auth', () => ({
  useShouldElevateToSSO: () => mockShouldElevate,
  useRefreshSSOConnection: () => {},
  useLeaveInvitation: () => undefined,
  AuthScreenWrapper: ({ children }: { children: ReactNode }) => children,
}));

type State = {
  app: Partial<AppState>;
  user: Partial<UserState>;
  login: LoginState;
  pool: Pick<PoolState, 'pools'>;
};
const signedOut: State = {
  app: {
    navigationSwitch: 'signed-out',
    inviteState: { status: 'unknown' },
    isHandlingDeepLink: false,
    network: { isInternetReachable: true, networkType: '4g' },
  },
  user: { authState: 'signedOut' },
  login: {},
  pool: { pools: {} },
};
/**
 * An action's state replaces the whole state. Redux's own first action carries none, so the store
 * starts signed out. The tests share this store: what one leaves stays until the next `set`.
 */
const store = configureStore({
  reducer: (state: State | undefined, action: { type: string; state?: State }): State =>
    action.state ?? state ?? signedOut,
});
/**
 * Builds on signedOut, not on the last state, so `set({})` signs out again. Fields of `app` are
 * laid over the defaults, while any other slice given here replaces its default whole.
 */
const set = (app: State['app'], others: Partial<State> = {}) =>
  act(async () => {
    store.dispatch({ type: 'set', state: { ...signedOut, ...others, app: { ...signedOut.app, ...app } } });
    jest.runAllTimers();
  });

const Container = ({ children }: { children: ReactNode }) => (
  <Provider store={store}>
    <SafeAreaProviderCompat>
      <PortalProvider>
        <NavigationContainer>{children}</NavigationContainer>
      </PortalProvider>
    </SafeAreaProviderCompat>
  </Provider>
);
/**
 * The state comes before the first render, because RootStack remembers between renders whether
 * sign-in was shown. The last line runs out timers that mounting has started.
 */
const show = async (app: State['app'], others?: Partial<State>) => {
  await set(app, others);
  await render(<RootStack />, { wrapper: Container });
  await act(async () => jest.runAllTimers());
};
/** The route on screen, or nothing but a spinner. */
const shown = () => screen.queryByText(/^[A-Z]\w+$/)?.props.children;

beforeEach(() => {
  jest.useFakeTimers();
  jest.mocked(invalidateStartTimeTracking).mockClear();
  mockShouldElevate = false;
});
afterEach(() => jest.useRealTimers());

/**
 * A valid invitation is awaited only once the user has a name: without a current user it leads to
 * sign-in, with "Ann" it leads to the wait.
 */
const invitation = { status: 'valid', key: 'k', type: 'pool', poolId: 'p', poolName: 'P' } as const;
const provider = { id: 'oidc.acme' } as never;
const phone = { login: { lastLoginInfos: { hint: '1', method: 'phone' } } } as const;

// The columns are the name, the `app` fields, other slices, the expected route and whether it is a
// detour. "The start" and "a link at work" both show a bare spinner, hence no route, but only the
// second sits in a Detour.
test.each<[string, State['app'], Partial<State> | undefined, string | undefined, boolean]>([
  ['the start', { navigationSwitch: 'loading' }, {}, undefined, false],
  ['a link at work', { navigationSwitch: 'ok', isHandlingDeepLink: true }, {}, undefined, true],
  ['the app', { navigationSwitch: 'ok' }, {}, 'Home', false],
  ['a dead invitation', { navigationSwitch: 'invalid-invitation' }, {}, 'InvalidInvitation', false],
  ['a question', { navigationSwitch: 'onboarding-invite-to-pool' }, {}, 'AddMembersAtPoolCreation', true],
  ['nobody', {}, phone, 'Welcome', true],
  ['an invitation', { inviteState: invitation }, {}, 'SignInEmail', true],
  ['an invitation of a phone user', { inviteState: invitation }, phone, 'SignInPhone', true],
  [
    'an invitation to a company',
    { inviteState: { ...invitation, identityProvider: provider } },
    phone,
    'SignInSSO',
    true,
  ],
  [
    'somebody invited whose joining takes long',
    { inviteState: invitation },
    { user: { authState: 'signedIn', currentUser: { username: 'Ann' } as never } },
    undefined,
    true,
  ],
  [
    'somebody without a workspace whose joining takes long',
    { inviteState: invitation, navigationSwitch: 'signed-in-no-workspace' },
    { user: { authState: 'signedIn', currentUser: { username: 'Ann' } as never } },
    undefined,
    true,
  ],
])('%s', async (_, app, others, route, isDetour) => {
  await show(app, others);
  // Translation keys such as 'waitingForNetwork' begin in lower case, so the screen of a late
  // invitation counts as no route.
  expect(shown()).toBe(route);
  expect(jest.mocked(invalidateStartTimeTracking).mock.calls.length > 0).toBe(isDetour);
});

test('whoever joins without network reads what they wait for', async () => {
  const network = { isInternetReachable: false, networkType: '4g' };
  const user = { authState: 'signedIn', currentUser: { username: 'Ann' } as never } as const;
  await show({ inviteState: invitation, network }, { user });
  expect(screen.getByText(/waiting ?for ?network/i)).toBeOnTheScreen();
});

test('a company that asks for its own sign-in comes before everything else', async () => {
  mockShouldElevate = true;
  // 'loading' alone would give a spinner, so the route proves that elevation is checked first.
  await show({ navigationSwitch: 'loading' });
  expect(shown()).toBe('SSOElevation');
});

test('an invitation that has ended takes nobody out of the app', async () => {
  await show({ navigationSwitch: 'ok' });
  await set({ navigationSwitch: 'ok', inviteState: { status: 'invalid' } });
  expect(shown()).toBe('Home');
  expect(mockShowAlert).toHaveBeenCalledWith(expect.objectContaining({ title: 'verifyLinkInvalid' }));
  // The invitation is as invalid as before; the changed navigationSwitch alone replaces the app.
  await set({ navigationSwitch: 'invalid-invitation', inviteState: { status: 'invalid' } });
  expect(shown()).toBe('InvalidInvitation');
});

test('who comes in by a link never sees the sign-in screens, who signs in on one stays there', async () => {
  await show({ isHandlingDeepLink: true });
  // The link is done and the user signed in, but navigationSwitch is still 'signed-out'. Sign-in
  // was not shown before, so useIsSignInDue stays false and the spinner remains.
  await set({ isHandlingDeepLink: false }, { user: { authState: 'signedIn' } });
  expect(shown()).toBeUndefined();
  await set({ navigationSwitch: 'ok' });
  expect(shown()).toBe('Home');
  await set({});
  expect(shown()).toBe('Welcome');
  // The same state as after the link, but now Welcome was already on screen, so the ref in
  // useIsSignInDue keeps it there.
  await set({}, { user: { authState: 'signedIn' } });
  expect(shown()).toBe('Welcome');
});
