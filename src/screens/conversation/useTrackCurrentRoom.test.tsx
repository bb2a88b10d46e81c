/*
 * Runs the hook against a small store, with analytics replaced by a log, and compares the whole
 * log in order.
 */
import { combineReducers, configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { useTrackCurrentRoom } from './useTrackCurrentRoom';

/**
 * Jest lifts jest.mock above the imports and lets its factory refer only to outer variables whose
 * names begin with "mock".
 */
const mockLog: string[] = [];
jest.mock('platform/analytics', () => ({
  productAnalytics: {
    enterRoom: (id: string, title?: string) => void mockLog.push(`enter ${id} ${title}`),
    leaveRoom: (id: string) => void mockLog.push(`leave ${id}`),
  },
}));

const name = (value: string) => ({ record: { properties: { title: { columnType: 'shortText', value } } } });
const toState = (entities: object) => ({ data: { roomEntities: { entities } } });

test('a room is left before the next one is entered, and a new name is no new room', async () => {
  const room = (state = toState({ site: name('Bridge') }), action: { type: string }) =>
    action.type === 'rename' ? toState({ site: name('Old bridge') }) : state;
  const store = configureStore({ reducer: combineReducers({ room }) });
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  const { rerender, unmount } = await renderHook(useTrackCurrentRoom, { initialProps: 'site', wrapper });
  // Only the title changes here, so the room is entered again without being left.
  await act(async () => void store.dispatch({ type: 'rename' }));
  // React runs the cleanups of the old id before the new effects. The state holds no 'yard', hence
  // its undefined title.
  await rerender('yard');
  await unmount();
  expect(mockLog).toEqual([
    'enter site Bridge',
    'enter site Old bridge',
    'leave site',
    'enter yard undefined',
    'leave yard',
  ]);
});
