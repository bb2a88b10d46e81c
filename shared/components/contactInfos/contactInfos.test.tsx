/*
 * Renders the hook against a store whose state never changes and records what it dispatches. One
 * test covers who is loaded, who is asked for and who counts as an outsider; the other covers the
 * retry after a failure. Actions are compared as whole lists, so a surplus request fails too.
 */
import { configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { useUserContactInfos } from '.';

/**
 * Spelled out rather than built by the action creators, so that a changed type or payload shows up
 * here.
 */
const request = { type: 'userContactInfos/getUserContactInfos', payload: { userId: 'ann', poolId: 'acme' } };
const load = { type: '@user/LOAD_USER', payload: 'ann' };
const names = { userId: 'ann', username: 'Ann', firstName: '', lastName: '' };

async function look(poolId: string | undefined, user: object | undefined, userContactInfos = {}) {
  const actions: UnknownAction[] = [];
  const state = {
    user: { users: { ann: user } },
    pool: { pools: { acme: { id: 'acme' } }, currentLocation: poolId && { poolId } },
    userContactInfos,
  };
  const store = configureStore({
    reducer: (before = state, action) => {
      // Redux starts a store with actions of its own whose types begin with @@. The type of the
      // load action has a single @ and stays in the list.
      if (!action.type.startsWith('@@')) actions.push(action);
      return before;
    },
  });
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
  const { result } = await renderHook(() => useUserContactInfos('ann'), { wrapper });
  return { actions, result };
}

// No details are stored in these rows, so the names come from the user, with empty strings for the
// missing ones. An unknown user has no names at all.
test.each([
  ['a member', 'acme', { username: 'Ann', pools: { acme: {} } }, [request], false, names],
  ['somebody who has left', 'acme', { username: 'Ann', pools: {} }, [], true, names],
  ['somebody not met yet', 'acme', undefined, [load], true, undefined],
  ['anybody while no pool is there', undefined, { username: 'Ann', pools: {} }, [], false, names],
])('contact details of %s', async (_, poolId, user, expectedActions, isOutsider, userContactInfos) => {
  const { actions, result } = await look(poolId, user);
  expect(actions).toEqual(expectedActions);
  expect(result.current).toEqual({ userContactInfos, isOutsider, status: undefined });
});

test('details that could not be fetched are on their way, not missing', async () => {
  jest.useFakeTimers();
  // The first request goes out on mounting, although the failure is already stored; the second
  // follows after the pause of 5000 ms.
  const { actions, result } = await look('acme', { pools: { acme: {} } }, { ann: { status: 'failure' } });
  expect(result.current.status).toBe('loading');
  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(actions).toEqual([request, request]);
  jest.useRealTimers();
});
