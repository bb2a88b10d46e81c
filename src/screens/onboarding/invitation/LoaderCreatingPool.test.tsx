/*
 * Checks the timing of the loader with fake timers and a store that records its actions. The first
 * run leaves just before the end, the second stays to the end.
 */
import { configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { act, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { UserActions } from 'shared/core/modules/user';
import { LoaderCreatingPool } from './LoaderCreatingPool';

jest.mock('shared/components/workspace', () => ({ creationLoadingAnimation: { Drawing: () => null } }));

afterEach(() => {
  jest.useRealTimers();
});

test('the app opens after two seconds, unless the person has left', async () => {
  jest.useFakeTimers();
  const actions: UnknownAction[] = [];
  // The reducer serves as a recorder: push stores the action, and the new length becomes a state
  // that nobody reads.
  const store = configureStore({ reducer: (_, action: UnknownAction) => actions.push(action) });
  const show = () =>
    render(
      <Provider store={store}>
        <LoaderCreatingPool hasInvited />
      </Provider>,
    );
  const wait = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
  // Creating the store has already sent Redux's own initial action through the reducer.
  actions.length = 0;
  await show();
  expect(screen.getByText('onboarding.sendingInvitations')).toBeTruthy();
  await wait(1000);
  expect(screen.getByText('onboarding.loadingCreatePool')).toBeTruthy();
  await wait(999);
  // At 1999 ms, one before the dispatch is due. The further second would reveal a timer that
  // outlived the screen.
  await screen.unmount();
  await wait(1000);
  expect(actions).toEqual([]);

  await show();
  await wait(2000);
  expect(actions).toEqual([UserActions.acknowledgePoolOnboarding()]);
});
