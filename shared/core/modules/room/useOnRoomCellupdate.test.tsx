/*
 * Runs the hook against a small real store whose second reducer records every action, then
 * compares the recorded actions and the tracked events with what three edits should give.
 */
import { configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { changeRoomUsersRequest, updateRoomRecord } from './actions';
import { makeRoom } from './testRooms';
import { useOnRoomCellupdate } from './useOnRoomCellupdate';

/**
 * Jest lifts the mock below above the imports. The arrow function in it reads `mockTrack` only
 * when an event is tracked, by which time it is set.
 */
const mockTrack = jest.fn();
jest.mock('../../runtime/analytics', () => ({ trackEvent: (event: object) => mockTrack(event) }));

test('edited cells become commands, and the members a change of who comes and goes', async () => {
  const actions: UnknownAction[] = [];
  const joinedAt = new Date(0);
  // Bob's external role in the pool is what makes `is_shared` true below.
  const users = { bob: { pools: { site: { role: 'external', joinedAt } } } };
  const store = configureStore({
    reducer: { user: () => ({ users }), log: (_, action) => actions.push(action) },
    // The state holds a Date, which the default check would complain of.
    middleware: (getDefault) => getDefault({ serializableCheck: false }),
  });
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
  const rooms = { pier: makeRoom('pier') };
  const { result } = await renderHook(() => useOnRoomCellupdate('site', rooms), { wrapper });
  // Drops what the store dispatched while it was being set up.
  actions.length = 0;
  result.current([
    { id: 'pier', column: { key: 'title', name: 'Name', type: 'shortText' }, value: 'Pier 2' },
    { id: 'pier', column: { key: 'members', name: 'Members', type: 'roomMembers' }, value: ['bob', 'cara'] },
    { id: 'unknown', column: { key: 'members', name: 'Members', type: 'roomMembers' }, value: [] },
  ]);
  // From ann and bob to bob and cara: cara is added, ann removed, bob left alone. The unknown room
  // gives neither a command nor an event.
  expect(actions).toEqual([
    updateRoomRecord({ roomId: 'pier', update: { title: { columnType: 'shortText', value: 'Pier 2' } } }),
    changeRoomUsersRequest({ roomId: 'pier', addedUserIds: ['cara'], removedUserIds: ['ann'] }),
  ]);
  expect(mockTrack.mock.calls.map(([event]) => [event.property_name, event.is_shared])).toEqual([
    ['Name', true],
    ['Members', true],
  ]);
});
