/*
 * Checks that the phone number known from signing in shows up when the contact details don't
 * arrive in time. The store's reducer returns its state untouched, so the contact details stay at
 * loading from beginning to end.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { MyProfileDetails } from './MyProfileDetails';

const ownPhone = '+33639980111';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('people see with what they have signed in when the back end keeps them waiting', async () => {
  const ann = { id: 'ann', username: 'Ann', firstName: 'Ann', lastName: 'Olsen', pools: { acme: {} } };
  const state = {
    user: { users: { ann }, currentUser: ann, userAuth: { uid: 'ann', email: null, phoneNumber: ownPhone } },
    pool: { pools: { acme: { id: 'acme' } }, currentLocation: { poolId: 'acme' } },
    userContactInfos: { ann: { status: 'loading' } },
  };
  await render(
    <Provider store={configureStore({ reducer: (before = state) => before })}>
      <MyProfileDetails />
    </Provider>,
  );
  // Five seconds outlast the three that MyProfileDetails grants the answer, so its debounced flag
  // has turned and the number replaces the loading field.
  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(screen.getByText(ownPhone)).toBeVisible();
});
