/*
 * Tests the two hooks behind the editor: one merges changes from elsewhere into a choice, the
 * other submits it and asks first when a room gets its first guest. Users are written as strings
 * with one letter each, so a whole list fits into a table cell, and a capital stands for a guest.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import { type PropsWithChildren, useState } from 'react';
import { Provider } from 'react-redux';
import type { SelectableUser } from 'shared/components/members';
import { useConcurrentUserSelectionUpdate } from './useConcurrentUserSelectionUpdate';
import { useConfirmedSelection } from './useConfirmedSelection';

type Alert = { buttons: readonly { onPress?: () => void }[] };
const mockShow = jest.fn<void, [Alert]>();
jest.mock('platform/alerts', () => ({ alerts: { show: (alert: Alert) => mockShow(alert) } }));
jest.mock('platform/analytics', () => ({ productAnalytics: { track: async () => {} } }));

/** Guests have a name in capitals. */
const users = (ids: string): readonly SelectableUser[] =>
  ids
    .split('')
    .map((id) => ({ id, username: id, pools: {}, isExternalInCurrentPool: id !== id.toLowerCase() }) as SelectableUser);
const idsOf = (list: readonly SelectableUser[]) => list.map(({ id }) => id).join('');

// The columns are the room before, the choice, the room after and the choice expected. In the
// second case c was taken out here and d added elsewhere: only d is new to the room, so 'ab'
// becomes 'abd' and c stays out. In the third, e is on both sides and isn't doubled.
test.each([
  ['somebody is removed elsewhere', 'abc', 'abcd', 'ac', 'acd'],
  ['somebody is added elsewhere', 'abc', 'ab', 'abcd', 'abd'],
  ['somebody chosen here was added elsewhere too', 'ab', 'aeb', 'abe', 'aeb'],
  ['nothing has changed', 'abc', 'ca', 'abc', 'ca'],
])('a choice keeps up when %s', async (_case, before, chosen, after, expected) => {
  const { result, rerender } = await renderHook(
    (members: string) => {
      const [selectedUsers, setSelectedUsers] = useState(users(chosen));
      useConcurrentUserSelectionUpdate({ preselectedUsers: users(members), setSelectedUsers });
      return selectedUsers;
    },
    { initialProps: before },
  );
  await rerender(after);
  expect(idsOf(result.current)).toBe(expected);
});

// Only 'ab' to 'abX' asks: X is new and a guest, and no guest was there before. In 'aX' to 'aXY'
// there already was one.
test.each([
  ['a colleague comes', 'ab', 'abc', false],
  ['the first guest comes', 'ab', 'abX', true],
  ['another guest comes', 'aX', 'aXY', false],
  ['everybody else goes', 'abX', 'a', false],
])('when %s, members out of sight stay', async (_case, before, chosen, isAsked) => {
  // The mock is shared by the cases, and each counts its own alerts.
  mockShow.mockReset();
  const onSubmit = jest.fn();
  const onClose = jest.fn();
  // Says that the network is reachable, so that the submission isn't held back.
  const store = configureStore({ reducer: () => ({ app: { network: { isInternetReachable: true } } }) });
  const selection = { preselectedUsers: users(before), selectedUsers: users(chosen), hiddenUserIds: ['hidden'] };
  const { result } = await renderHook(
    () => useConfirmedSelection({ roomId: 'site', ...selection, onSubmit, onClose }),
    {
      wrapper: ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>,
    },
  );
  await act(async () => result.current());
  // Either the question is shown and the editor stays open, or it closes at once.
  expect([mockShow.mock.calls.length, onClose.mock.calls.length]).toEqual(isAsked ? [1, 0] : [0, 1]);
  // Confirms by the first button if there was a question; without an alert the optional chain does
  // nothing. From here on both kinds of case expect the same single submission.
  mockShow.mock.lastCall?.[0].buttons[0]?.onPress?.();
  expect(onSubmit.mock.calls).toEqual([[['hidden', ...chosen]]]);
});
