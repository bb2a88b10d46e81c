import { NavigationContext } from '@react-navigation/native';
import { configureStore, Tuple } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { makeMessage } from 'shared/core/modules/message/testMessages';
import { useReading } from './useReading';

jest.mock('platform/documents', () => ({}));
jest.mock('platform/identity', () => ({ identity: { onIdentityChange: () => () => {} } }));
jest.mock('platform/network', () => ({ reachability: { onReport: () => () => {} } }));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => null } }));

const messages = [1, 2, 3].map(() => makeMessage({ isReply: true }));
const [lastRead] = messages;
const userRoom = { lastReadMessageId: lastRead?.id, lastReadMessageCreatedAt: lastRead?.createdAt };
const room = { data: { roomUserHistoryEntities: { entities: { site: userRoom } } } };
const navigation = { isFocused: () => true, addListener: () => () => {} } as never;

test.each([
  { place: 'at the end is led to what they have not read', lastChunkIsInView: true, scrolls: 1 },
  { place: 'where the next messages have yet to come stays there', lastChunkIsInView: false, scrolls: 0 },
])('whoever puts the phone away $place', async ({ lastChunkIsInView, scrolls }) => {
  const store = configureStore({
    reducer: (state = { app: { isActive: true }, room }, { type }) =>
      type === 'toggle' ? { app: { isActive: !state.app.isActive }, room } : state,
    middleware: () => new Tuple(),
  });
  const scrollToElement = jest.fn(async () => {});
  const list = {
    current: { scrollToElement, isNearBottomOfList: () => true, findNewestInView: () => undefined } as never,
  };
  const rows = { messagesToDisplay: messages.toReversed(), firstChunkIsInView: true, lastChunkIsInView };
  const wrapper = ({ children }: PropsWithChildren) => (
    <Provider store={store}>
      <NavigationContext.Provider value={navigation}>{children}</NavigationContext.Provider>
    </Provider>
  );
  await renderHook(() => useReading({ roomId: 'site', rows, isOpen: true, lastRead: undefined, list }), {
    wrapper,
  });
  await act(async () => void store.dispatch({ type: 'toggle' }));
  await act(async () => void store.dispatch({ type: 'toggle' }));
  expect(scrollToElement).toHaveBeenCalledTimes(scrolls);
});
