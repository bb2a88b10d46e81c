/*
 * Runs permission requests through the mounted provider, from the global requester to the answer,
 * with the phone's permission calls and the analytics mocked. Requests go in through
 * globalPermissionRequester, buttons are pressed by their translation keys, and the answers and
 * tracked events are compared. The tests share one store and a table of statuses that the mocks
 * read and write. The last test draws the footer alone, once for each status.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { productAnalytics } from 'platform/analytics';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { appReducers, changeAppState } from 'shared/core/modules/app';
import { globalPermissionRequester } from 'shared/core/runtime/globalPermissionRequester';
import { type PermissionStatus, type PermissionType, permissions } from 'shared/core/runtime/permissions';
import { PortalHost, PortalProvider } from 'shared/uiKit';
import { PermissionRequesterContextProvider, PermissionRequesterFooter } from '.';

// The mock outlives a test along with its recorded calls, which is why they are cleared before
// each one.
jest.mock('platform/analytics', () => ({ productAnalytics: { track: jest.fn(async () => {}) } }));

/**
 * Each test fills this before anything asks for a status. The mocks look it up at call time, so
 * assigning a new table midway acts like a change made in the phone's settings. A type that is
 * left out counts as denied.
 */
let statuses: Partial<Record<PermissionType, PermissionStatus>>;
const store = configureStore({ reducer: { app: appReducers } });

beforeEach(async () => {
  jest.mocked(productAnalytics.track).mockClear();
  jest.spyOn(permissions, 'statusOf').mockImplementation(async (type) => statuses[type] ?? 'denied');
  jest.spyOn(permissions, 'request').mockImplementation(async (type) => {
    // The grant is written down so that later status reads see it. Without this the second camera
    // request of the first test would need another press.
    statuses[type] = 'granted';
    return 'granted';
  });
  await render(
    <Provider store={store}>
      <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
        <PortalProvider>
          <PermissionRequesterContextProvider />
          <PortalHost />
        </PortalProvider>
      </SafeAreaInsetsContext>
    </Provider>,
  );
});

/**
 * Cuts the common prefix: "Permission Explainer Sheet Opened" becomes "Sheet Opened".
 */
const events = () =>
  jest.mocked(productAnalytics.track).mock.calls.map(([name]) => name.replace('Permission Explainer ', ''));
/**
 * The async act also lets the promises that a press sets off settle before the next expectation.
 */
const press = (name: string) => act(async () => fireEvent.press(screen.getByRole('button', { name })));

test('each asker gets an answer of its own, and only what is missing is asked for', async () => {
  statuses = { location: 'limited' };
  const answers: string[] = [];
  const ask = async (type: PermissionType) => {
    answers.push(`${type} ${await globalPermissionRequester.request(type, 'take-picture')}`);
  };
  // All three are asked in one go and not awaited, since the first can't be answered before a
  // press.
  await act(async () => {
    void ask('camera');
    void ask('location');
    void ask('camera');
  });
  // The location could be answered at once, being limited, but it waits behind the camera:
  // requests are served one by one.
  expect(answers).toEqual([]);
  await press('permissions.grantAccess');
  // One press answers all three. The first camera request gets the grant, the location keeps its
  // limited status, and the second camera request finds the permission already granted.
  expect(answers).toEqual(['camera granted', 'location limited', 'camera granted']);
  expect(screen.queryByRole('button')).toBeNull();
  expect(events().slice(0, 2)).toEqual(['Sheet Opened', 'Click On Request']);
});

test('what was allowed in the settings answers the request when the app comes back', async () => {
  statuses = { camera: 'blocked' };
  jest.spyOn(permissions, 'handleEnableBlockedPermission').mockResolvedValue(false);
  let answer: unknown;
  await act(async () => {
    void globalPermissionRequester.request('camera', 'take-picture').then((status) => {
      answer = status;
    });
  });
  await press('permissions.openSettings');
  // A browser's own settings are nothing that the app could open.
  screen.getByText('permissions.settingsOfBrowser');
  // The status is read again when the app turns active, so it has to go inactive first:
  // dispatching true alone would change nothing.
  await act(async () => void store.dispatch(changeAppState(false)));
  statuses = { camera: 'granted' };
  await act(async () => void store.dispatch(changeAppState(true)));
  expect(answer).toBe('granted');
  expect(events()).toEqual(['Sheet Opened', 'Click On Open Settings']);
});

// An undefined offer means that no text starting with "permissions." may be on the screen, as for
// limited and granted.
test.each<[status: PermissionStatus, offer: string | undefined]>([
  ['denied', 'permissions.grantAccess'],
  ['blocked', 'permissions.openSettings'],
  ['unavailable', 'permissions.deviceNotCapable'],
  ['limited', undefined],
  ['granted', undefined],
])('of what is %s people are told: %s', async (status, offer) => {
  statuses = { camera: status };
  await render(
    <Provider store={store}>
      <PermissionRequesterFooter type="camera" />
    </Provider>,
  );
  expect(screen.queryByText(/^permissions\./)?.props.children).toBe(offer);
});
