/*
 * Checks that a failed suggestion leaves the sheet open for another try, and that a successful one
 * closes it. The API is replaced by promises that the test settles itself, so it can look at the
 * sheet while a request is pending, after it fails and after it succeeds.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, fireEvent, render } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { HttpError } from 'shared/core/backend/errors';
import { ROOT_DIRECTORY_ID } from 'shared/core/domain/directory';
import { i18nReady } from 'shared/core/localisation/i18n';
import { alertReducers } from 'shared/core/modules/alert';
import { appReducers } from 'shared/core/modules/app';
import { PortalHost, PortalProvider } from 'shared/uiKit';
import { AddDirectoryActionSheet } from './AddDirectoryActionSheet';

/**
 * One entry for each request, in order: index 0 is the first attempt, index 1 the retry. The name
 * has to begin with mock, or Jest wouldn't let the lifted factory below refer to it.
 */
const mockCalls: { resolve: () => void; reject: (error: Error) => void }[] = [];
jest.mock('shared/core/backend/api', () => ({
  Api: {
    addDirectoryFromAiCategory: () =>
      new Promise<void>((resolve, reject) => {
        mockCalls.push({ resolve, reject });
      }),
  },
}));

test('a suggested folder that could not be made can be asked for again, and the sheet goes once it is there', async () => {
  await i18nReady;
  const store = configureStore({ reducer: { alert: alertReducers, app: appReducers } });
  const onClose = jest.fn();
  const screen = await render(
    <Provider store={store}>
      <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
        <PortalProvider>
          <AddDirectoryActionSheet
            open
            onClose={onClose}
            poolId="pool"
            roomId="site"
            parentDirectoryId={ROOT_DIRECTORY_ID}
            categories={[{ id: 'permits', name: 'Permits' }]}
            directories={[]}
            onOpenNewDirectorySheet={() => {}}
          />
          <PortalHost />
        </PortalProvider>
      </SafeAreaInsetsContext>
    </Provider>,
  );
  await fireEvent.press(screen.getByText('Permits'));
  // While it's being made, another press does nothing.
  await fireEvent.press(screen.getByText('Permits'));
  expect(mockCalls).toHaveLength(1);
  // Awaiting act lets the sheet's error handling finish, with its alert and the release of the
  // pressed item, before the next lines look.
  await act(async () => mockCalls[0]?.reject(new HttpError(500, 'No more room')));
  expect(store.getState().alert).toMatchObject({ type: 'error', message: 'No more room' });
  expect(onClose).not.toHaveBeenCalled();

  // Works only if the failure has released the item. Otherwise there would be no mockCalls[1] to
  // resolve, and onClose would stay uncalled.
  await fireEvent.press(screen.getByText('Permits'));
  await act(async () => mockCalls[1]?.resolve());
  expect(onClose).toHaveBeenCalledTimes(1);
});
