/*
 * Checks how users are labelled and whom the user column offers, with one set of pool users and
 * one of chosen users. The two sets overlap on purpose in zoe, under different names.
 */
import { renderHook } from '@testing-library/react-native';
import { i18n } from 'shared/core/localisation';
import { makeMember } from '../../testForm';
import { getFriendlyUserLabel } from './getFriendlyUserLabel';
import { useUserDropdownItems } from './useUserDropdownItems';

const poolUsers = { zoe: makeMember('Zoé'), me: makeMember('Me', 'external'), guest: makeMember('Guest', 'external') };
const selectedUsers = {
  gone: { username: 'Gone', pools: { elsewhere: makeMember('').pools.pool } },
  zoe: makeMember('Old name'),
};

test.each([
  ['zoe', 'Zoé'],
  ['me', 'Me (you)'],
  ['guest', 'Guest (externalShort)'],
  ['gone', 'Gone (outsiderShort)'],
  ['nobody', 'userNonRecognized'],
])('%s is called %s', (userId, label) => {
  // The pool's users are spread last, so zoe is "Zoé" here and not "Old name".
  const users = { ...selectedUsers, ...poolUsers } as Parameters<typeof getFriendlyUserLabel>[0]['users'];
  expect(getFriendlyUserLabel({ userId, currentUserId: 'me', poolId: 'pool', users, t: i18n.t })).toBe(label);
});

test('one can choose the members of the pool, and whoever is chosen already', async () => {
  const { result } = await renderHook(() =>
    useUserDropdownItems({
      selectedUserIds: ['gone', 'zoe', 'nobody'],
      selectedUsers: selectedUsers as never,
      poolUsers,
      currentUserId: 'me',
      poolId: 'pool',
    }),
  );
  // The order is that of the labels, not of the ids: "userNonRecognized" puts nobody between me
  // and zoe. Zoe is both chosen and a member, yet appears once.
  expect(result.current.map(({ value }) => value)).toEqual(['gone', 'guest', 'me', 'nobody', 'zoe']);
});
