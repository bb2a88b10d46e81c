/*
 * Follows one guarded action through the states of a record: all sent, two operations pending,
 * sent for a moment, pending again, and finally sent. It checks when the action runs, which
 * buttons the sheet offers and when the phone taps. The steps build on one another, as the sheet
 * opened in the middle stays open to the end.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, fireEvent, render } from '@testing-library/react-native';
import { haptics } from 'platform/haptics';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { makeModularFolder } from 'shared/core/domain/record/testRecord';
import { modularFolderReducers, OfflineModularFolderStateActions } from 'shared/core/modules/modularFolder';
import { Button, PortalHost, PortalProvider } from 'shared/uiKit';
import { useNotPersistedModularFolderWarning } from '.';

// Jest moves this above the imports, so the haptics are replaced before anything loads them.
jest.mock('platform/haptics', () => ({ haptics: { impact: jest.fn(async () => {}) } }));

function Guarded({ action }: { action: (value: string) => void }) {
  const { guard, element } = useNotPersistedModularFolderWarning(['crack'], action);
  return (
    <>
      <Button text="Share" onPress={() => guard('report')} />
      {element}
    </>
  );
}

test('an action waits for what is still to be sent, or goes on without it', async () => {
  // The tap hangs on a timer of 450 ms, which the test has to move by hand.
  jest.useFakeTimers();
  const store = configureStore({
    reducer: { modularFolders: modularFolderReducers },
    middleware: (getDefault) => getDefault({ serializableCheck: false, immutableCheck: false }),
  });
  // Puts the record into the store anew with this count; act lets the open sheet render the
  // change.
  const setPending = (pendingOptimisticOperations: number) =>
    act(async () => {
      const crack = makeModularFolder({ id: 'crack', pendingOptimisticOperations });
      store.dispatch(OfflineModularFolderStateActions.set({ aggregates: { crack } } as never));
    });
  const action = jest.fn();
  await setPending(0);
  const { getByText, queryByText } = await render(
    <Provider store={store}>
      <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
        <PortalProvider>
          <Guarded action={action} />
          <PortalHost />
        </PortalProvider>
      </SafeAreaInsetsContext>
    </Provider>,
  );
  await fireEvent.press(getByText('Share'));
  expect(action.mock.calls).toEqual([['report']]);

  // The action stays at its one earlier call, and the sheet opens instead.
  await setPending(2);
  await fireEvent.press(getByText('Share'));
  expect(action).toHaveBeenCalledTimes(1);
  getByText('offline.modularFolder.continueAnyway');

  // Somebody goes on writing before the phone could be felt.
  await setPending(0);
  // 400 ms are too short for the tap. The next change has to cancel the timer, or the 500 ms after
  // it would set it off.
  await act(async () => jest.advanceTimersByTime(400));
  await setPending(1);
  await act(async () => jest.advanceTimersByTime(500));
  expect(haptics.impact).not.toHaveBeenCalled();

  await setPending(0);
  await act(async () => jest.advanceTimersByTime(450));
  expect(haptics.impact).toHaveBeenCalledTimes(1);
  expect(queryByText('offline.modularFolder.wait')).toBeNull();
  await fireEvent.press(getByText('offline.modularFolder.continue'));
  // The second call comes from the button in the sheet, not from another press on Share.
  expect(action).toHaveBeenCalledTimes(2);
  jest.useRealTimers();
});
