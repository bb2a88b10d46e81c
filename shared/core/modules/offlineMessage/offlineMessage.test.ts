/*
 * Checks how stored queues are migrated and what the developers' log keeps, without a store. The
 * migration cases hand a state of a given version to the migrate function of the persist config,
 * and the log tests run actions through offlineMessageReducers and look at lastActions.
 */
import type { StoredState } from '../../runtime/persistedEntry';
import { updateNetworkState } from '../app/actions';
import { logOfflineMessageEvent, offlineMessageReducers } from '.';
import { offlineMessageSendSuccess } from './actions';
import { offlineMessagePersistConfig } from './state';

jest.mock('platform/storage', () => ({ legacyStorage: { getItem: async () => undefined } }));
// Keeps the real sending modules, and what they import, out of these tests.
jest.mock('../sending/dequeueMessages', () => ({}));
jest.mock('../sending/showQueued', () => ({}));

/**
 * The count of 1 differs from the initial 0, so a migration that lost it would be noticed.
 */
const at = (version: number, queue: readonly object[]): StoredState => ({
  queue,
  backgroundSessionSentCount: 1,
  lastActions: [],
  _persist: { version, rehydrated: true },
});
const text = (content: string) => [{ type: 'text', content }];
const file = { path: 'file:///crack.jpg', filename: 'crack.jpg' };
const size = { width: 4, height: 3 };

// Version 0 goes through steps 1 and 2, version 1 through step 2 alone, and version 2 through
// none.
test.each<[string, StoredState, unknown[]]>([
  [
    'texts become partitions and forwards are dropped',
    at(0, [{ type: 'text', text: 'Hi' }, { type: 'forwarded' }, { type: 'video', caption: 'Look', file }]),
    [
      { type: 'text', text: text('Hi') },
      { type: 'video', caption: text('Look'), file: { ...file, contentType: 'document' } },
    ],
  ],
  [
    'files get their present form, and a message that has lost its own costs no other',
    at(1, [{ type: 'image', caption: text('Look'), size, file: { ...file, size: 5 } }, { type: 'audio' }]),
    [{ type: 'image', caption: text('Look'), size, file: { ...file, contentType: 'document' } }],
  ],
  ['the present form stays', at(2, [{ type: 'text', text: 'as it is' }]), [{ type: 'text', text: 'as it is' }]],
])('a queue stored by another version: %s', async (_case, stored, queue) => {
  const { migrate, version = 0 } = offlineMessagePersistConfig;
  // toMatchObject lets extra properties pass but compares the lengths of arrays, so a message that
  // should have been dropped fails the case.
  expect(await migrate?.(stored, version)).toMatchObject({ queue, backgroundSessionSentCount: 1 });
});

test('developers see the last 21 events, newest first', () => {
  const events = Array.from({ length: 22 }, (_, index) => logOfflineMessageEvent({ log: `${index}` }));
  const online = updateNetworkState({ isInternetReachable: true, networkType: '4g' });
  // The starting state has logged the network action once already, so 24 entries are made: that
  // one, 22 events, and the network action again. The 21 that stay are the last one and the events
  // 21 down to 2.
  const { lastActions } = [...events, online].reduce(offlineMessageReducers, offlineMessageReducers(undefined, online));
  expect(lastActions).toHaveLength(21);
  expect(lastActions.map(({ action }) => action).slice(0, 2)).toEqual([online, events.at(-1)]);
});

test('of a message that was sent they see which one it was, and not what it says', () => {
  const reference = { senderId: 'ann', roomId: 'site', optimisticId: 'a', writtenAt: 1 };
  const sent = offlineMessageSendSuccess({ ...reference, type: 'text', text: [{ type: 'text', content: 'Secret' }] });
  const { lastActions } = offlineMessageReducers(undefined, sent);
  expect(lastActions).toMatchObject([{ action: { type: sent.type, payload: { roomId: 'site', optimisticId: 'a' } } }]);
  // toMatchObject would overlook a text left in the payload, so the whole log is searched for it.
  expect(JSON.stringify(lastActions)).not.toContain('Secret');
});
