import { configureStore } from '@reduxjs/toolkit';
import { render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { MyProfileDetails } from './MyProfileDetails';

const signedInWith = { uid: 'ann', email: null, phoneNumber: '+33639980111' };

test.each([
  ['has not answered yet', { status: 'loading' }, '+33639980111'],
  ['cannot be reached', { status: 'failure' }, '+33639980111'],
  ['knows a newer number', { status: 'loading', item: { userId: 'ann', phone: '+33639980222' } }, '+33639980222'],
])('people see their own number while the back end %s', async (_, entry, phone) => {
  const ann = { id: 'ann', username: 'Ann', firstName: 'Ann', lastName: 'Olsen', pools: { acme: {} } };
  const state = {
    user: { users: { ann }, currentUser: ann, userAuth: signedInWith },
    pool: { pools: { acme: { id: 'acme' } }, currentLocation: { poolId: 'acme' } },
    userContactInfos: { ann: entry },
  };
  await render(
    <Provider store={configureStore({ reducer: (before = state) => before })}>
      <MyProfileDetails />
    </Provider>,
  );
  expect(screen.getByText(phone)).toBeVisible();
  expect(screen.queryByRole('progressbar')).toBeNull();
});
