/*
 * Runs the hook on a small store with a fixed state, in which ann is signed in and bob is the only
 * user with a name. One test looks at who can be mentioned, the other at when partitions that are
 * passed in again replace what has been typed.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import type { InputPartition } from '../../domain/attachment';
import { store } from '../../runtime/store';
import { useMentionAwareTextState } from './useMentionAwareTextState';

// Gives back the key, so that a user without a name can be expected as userNonRecognized.
jest.mock('../../localisation', () => ({ i18n: { t: (key: string) => key } }));

const open = async (members: object, initialPartitions?: readonly InputPartition[]) => {
  const room = { data: { roomEntities: { entities: { site: { members } } } } };
  const user = { userAuth: { uid: 'ann' }, users: { bob: { username: 'Bob' } } };
  // The same store goes to the Provider and to store.current: the hook selects members through the
  // first, while names for the text are read from the second.
  store.current = configureStore({ reducer: () => ({ room, user }) });
  const { current } = store;
  return renderHook((partitions?: readonly InputPartition[]) => useMentionAwareTextState('site', partitions), {
    initialProps: initialPartitions,
    wrapper: ({ children }: PropsWithChildren) => <Provider store={current}>{children}</Provider>,
  });
};

test.each([
  [{ ann: {}, bob: {} }, [{ type: 'everyone' }, { type: 'user', id: 'bob' }]],
  [{ ann: {} }, []],
])('a room with %j offers %j', async (members, available) => {
  const { result } = await open(members);
  expect(result.current.availableMentions).toEqual(available);
});

test('what has been typed stays until there is something else to begin with', async () => {
  // Builds a new list at each call, so that the second one is equal in content but not the same
  // object.
  const shared = (): InputPartition[] => [
    { type: 'text', content: 'Hi ' },
    { type: 'mention', userId: 'bob' },
  ];
  const { result, rerender } = await open({}, shared());
  const { mentionAwareText } = result.current;
  await act(async () => mentionAwareText.ingestText('Hi @Bob, look'));
  await rerender(shared());
  expect(mentionAwareText.getText()).toBe('Hi @Bob, look');
  await rerender([{ type: 'mention', userId: 'stranger' }]);
  expect(result.current.mentionAwareText).toBe(mentionAwareText);
  expect(mentionAwareText.getText()).toBe('@userNonRecognized');
});
