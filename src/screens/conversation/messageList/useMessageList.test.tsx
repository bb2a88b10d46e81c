/*
 * Runs useStart against a small store and checks the case in which it gives a start without
 * knowing the room: a message is being sent. Message data goes through its real reducer, so the
 * dispatched page changes what the hook selects, while the other slices stay as given.
 */
import { combineReducers, configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { byId, makeMessage } from 'shared/core/modules/message/testMessages';
import { MessageDataStateActions, messageDataReducer } from 'shared/core/modules/messageData';
import { useStart } from './useMessageList';

jest.mock('platform/documents', () => ({}));
jest.mock('platform/identity', () => ({ identity: { onIdentityChange: () => () => {} } }));
jest.mock('platform/network', () => ({ reachability: { onReport: () => () => {} } }));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => null } }));

/**
 * There is no room here, so isKnown stays false, and the network is reachable, so the way by
 * isOffline and hasWritten is shut too. What can still end the wait is a sent count that differs
 * from the one at opening.
 */
const given = {
  app: { network: { isInternetReachable: true } },
  user: { blockedUserIds: {} },
  room: { data: { roomEntities: { entities: {} }, roomUserHistoryEntities: { entities: {} } } },
  roomCard: { roomCards: {} },
};

test('what somebody writes is in sight while the room itself is still on its way', async () => {
  const store = configureStore({
    reducer: combineReducers({
      app: (state = given.app) => state,
      user: (state = given.user) => state,
      room: (state = given.room) => state,
      roomCard: (state = given.roomCard) => state,
      messageData: messageDataReducer,
    }),
    middleware: (getDefault) => getDefault({ serializableCheck: false, immutableCheck: false }),
  });
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
  const { result } = await renderHook(() => useStart('site'), { wrapper });
  expect(result.current).toBeUndefined();
  const messages = byId(makeMessage({ sendingStatus: 'sending' }));
  const page = { roomId: 'site', messages, messageDocs: {}, shouldActAsNewMessage: true };
  await act(async () => void store.dispatch(MessageDataStateActions.addMessages(page)));
  expect(result.current).toBeDefined();
});
