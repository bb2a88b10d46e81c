/*
 * Asks the sign-out question for several states of the store, presses its buttons and checks the
 * wording and what is dispatched. The reducer ignores its previous state: it notes the type of the
 * action and returns the state of the row, in which 'ann' is signed in.
 */
import { createStore } from '@reduxjs/toolkit';
import { renderHook } from '@testing-library/react-native';
import type { Alert } from 'platform/alerts/contract';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { useSignoutAlert } from './useSignoutAlert';

/**
 * Jest lifts jest.mock above the imports and lets its factory use outer variables only if their
 * names start with "mock".
 */
const mockShow = jest.fn<void, [Alert]>();
jest.mock('platform/alerts', () => ({ alerts: { show: (alert: Alert) => mockShow(alert) } }));

// What 'ben' left on the phone must not change the question for Ann, and neither must an empty
// entry of her own.
test.each<[question: string, queue: object[], shared: object, prepared?: object[]]>([
  ['signOutMessage', [], {}],
  ['signOutMessageWaitingMessages', [{ senderId: 'ann' }], {}],
  ['signOutMessageWaitingMessages', [], {}, [{ senderId: 'ann' }]],
  ['signOutMessage', [{ senderId: 'ben' }], { unsentCorrections: { ann: {}, ben: { hello: {} } } }],
  ['signOutMessageWaitingChanges', [], { unsentCorrections: { ann: { hello: {} } } }],
  ['signOutMessageWaitingChanges', [], { untoldRoomEdits: { ann: { site: {} } } }],
  ['signOutMessageWaitingChanges', [], { untoldTemplates: { ann: { safety: {} } } }],
])('it asks "%s" and signs out only whoever confirms', async (question, queue, shared, prepared = []) => {
  const actions: string[] = [];
  const store = createStore((_, { type }: { type: string }) => {
    actions.push(type);
    return { offlineMessage: { queue }, upload: { prepared }, user: { userAuth: { uid: 'ann' } }, memory: { shared } };
  });
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
  const hook = await renderHook(useSignoutAlert, { wrapper });
  hook.result.current();
  const alert = mockShow.mock.lastCall?.[0];
  expect(alert?.title).toBe(question);
  // The one entry is the action with which Redux starts a store; neither asking nor cancelling may
  // add another.
  expect(actions).toHaveLength(1);
  alert?.buttons.find(({ style }) => style === 'cancel')?.onPress?.();
  expect(actions).toHaveLength(1);
  alert?.buttons.find(({ style }) => style === 'destructive')?.onPress?.();
  expect(actions.slice(1)).toEqual(['@user/DISCONNECT_USER_COMMAND']);
});
