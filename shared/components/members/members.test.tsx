/*
 * Tests how useSelectableUsers orders and splits people, and which avatars in AvatarList answer a
 * press.
 */
import { fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import type { User } from 'shared/core/domain/user';
import { AvatarList } from './AvatarList';
import { useSelectableUsers } from './useSelectableUsers';

const user = (username: string | undefined, role: 'standard' | 'external' = 'standard'): User => ({
  username,
  pools: { site: { role, joinedAt: new Date(0) } },
});
/**
 * Accents, lower case, a leading digit and a missing name each put the order to the test. The key
 * 2 comes first when the object is enumerated, whatever its place here.
 */
const availableUsers = {
  z: user('Zoé'),
  e: user('Élodie', 'external'),
  me: user('Mia'),
  f: user('fatima'),
  d: user('Dan'),
  2: user('2nd crane'),
  x: user(undefined),
};

// The current user leads, then the missing name, then 2nd crane, with Élodie between Dan and
// fatima. Without canViewAllUsers, just the current user and the selected remain.
test.each([
  [true, 'me x 2 d e f z'],
  [false, 'me d z'],
])('people stand by their names, and who is out of sight is not lost: %s', async (canViewAllUsers, expected) => {
  // There is no entry for hidden in availableUsers, so it has to come back in hiddenUserIds.
  const selectedUserIds = ['z', 'hidden', 'me', 'd'];
  const options = { selectedUserIds, availableUsers, canViewAllUsers, currentUserId: 'me', poolId: 'site' };
  const { result } = await renderHook(() => useSelectableUsers(options));
  const { users, preselectedUsers, hiddenUserIds } = result.current;
  expect(users.map(({ id }) => id).join(' ')).toBe(expected);
  expect(preselectedUsers.map(({ id }) => id)).toEqual(['z', 'me', 'd']);
  expect(hiddenUserIds).toEqual(['hidden']);
  expect(users.filter((each) => each.isExternalInCurrentPool).map(({ id }) => id)).toEqual(
    canViewAllUsers ? ['e'] : [],
  );
});

test('who is chosen can be taken back, but for who is frozen', async () => {
  const onPress = jest.fn();
  // By id alone me would come last, so its first place shows that frozen people lead.
  const items = ['c', 'b', 'me', 'a'].map((id) => ({ id, displayName: `Name ${id}` }));
  await render(<AvatarList items={items} onPress={onPress} frozenUserIds={new Set(['me'])} currentUserId="me" />);
  const names = screen.getAllByText(/^Name/);
  expect(names.map(({ props }) => props.children)).toEqual(['Name me (you)', 'Name a', 'Name b', 'Name c']);
  // All four are pressed, but me is frozen and must not reach onPress.
  for (const name of names) await fireEvent.press(name);
  expect(onPress.mock.calls.map(([{ id }]) => id)).toEqual(['a', 'b', 'c']);
});
