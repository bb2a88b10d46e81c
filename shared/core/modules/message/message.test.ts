/*
 * Checks the order of messages, the grouping of logs, the right to remove a message and the limit
 * on file size. The functions run for real; only alerts and translations are replaced, so that a
 * test can count alerts and read texts as a key followed by its values.
 */
import type { Alert } from 'platform/alerts/contract';
import { groupSimilarLogs } from './groupSimilarLogs';
import { byId, makeLog, makeMessage } from './testMessages';
import { canRemoveMessage, checkFileSize, orderMessages, sortMessages } from './utils';

/**
 * Jest lifts `jest.mock` above the constants and lets its factory use outer variables only if
 * their names begin with "mock". The arrow function puts off reading `mockShow` until an alert is
 * shown, when it has its value.
 */
const mockShow = jest.fn();
jest.mock('platform/alerts', () => ({ alerts: { show: (alert: Alert) => mockShow(alert) } }));

jest.mock('../../localisation', () => ({
  i18n: { t: (key: string, values: object = {}) => [key, ...Object.values(values)].join(' ') },
}));

/**
 * Months count from zero, so 5 is June. UTC keeps the times the same in every time zone.
 */
const at = (minute: number) => new Date(Date.UTC(2026, 5, 1, 8, minute));
const idsOf = (messages: readonly { id: string }[]) => messages.map(({ id }) => id).join('');

test('messages follow each other by time, then by id; what waits to be sent is newest whatever its time', () => {
  const messages = [
    makeMessage({ id: 'b', createdAt: at(2) }),
    makeMessage({ id: 'a', createdAt: at(2) }),
    makeMessage({ id: 'x', createdAt: at(0), sendingStatus: 'sending' }),
    makeMessage({ id: 'c', createdAt: at(1), sendingStatus: 'optimistic' }),
  ];
  // `sortMessages` ignores the sending status: x at minute 0, c at 1, then a before b, since both
  // have minute 2.
  expect(idsOf(sortMessages(byId(...messages)))).toBe('xcab');
  // Only x waits; 'optimistic' doesn't count as waiting, so c is ordered by its time among the
  // others.
  expect(idsOf(orderMessages(messages))).toBe('xbac');
  expect(idsOf(orderMessages(messages, true))).toBe('cabx');
});

const created = (id: string, minute: number, more: object = {}) => makeLog({ id, createdAt: at(minute), ...more });
// A run is measured from its first log, not from the previous one. At minute 14, c still belongs
// to a; at minute 15 it doesn't, although b is only 5 minutes older.
test.each([
  ['one run', [created('a', 0), created('b', 10), created('c', 14)], ['abc']],
  ['a run ends after a quarter of an hour', [created('a', 0), created('b', 10), created('c', 15)], ['ab', 'c']],
  ['a text ends it', [created('a', 0), makeMessage({ id: 't' }), created('b', 1)], ['a', 't', 'b']],
  ['another schema', [created('a', 0), created('b', 1, { event: { schemaId: 'other' } })], ['a', 'b']],
  ['another person', [created('a', 0), created('b', 1, { senderId: 'ben' })], ['a', 'b']],
  [
    'another event',
    [0, 1].map((minute) => created('ab'[minute] ?? '', minute, { event: { type: 'folderCompleted' } })),
    ['a', 'b'],
  ],
])('logs as rows: %s', (_case, messages, expected) => {
  // The rows come newest first and are turned round, so that the expected ids read in order of
  // time.
  const rows = groupSimilarLogs(messages).reverse();
  const read = (row: (typeof rows)[number]) =>
    row.type === 'log' && row.event.type === 'group' ? idsOf(row.event.messages) : row.id;
  expect(rows.map(read)).toEqual(expected);
  // A second call must give the very same objects, not just equal ones, or unchanged groups would
  // be drawn again.
  expect(
    groupSimilarLogs(messages)
      .reverse()
      .every((row, index) => row === rows[index]),
  ).toBe(true);
});

// The columns are the message, its age in hours, whether the user is owner, the expected answer
// and the number of alerts. Refusing the user's own old message shows an alert; refusing somebody
// else's doesn't.
test.each([
  [{ isReply: false }, 22, false, true, 0],
  [{ isReply: false }, 26, false, false, 1],
  [{ isReply: false }, 26, true, true, 0],
  [{ isReply: true }, 1, false, false, 0],
  [{ isReply: true }, 26, true, true, 0],
])('removing a message %j, %i hours old, as owner: %s', (given, hours, isOwner, isAllowed, alertCount) => {
  // The rows share one mock, so calls from the row before would be counted too.
  mockShow.mockClear();
  const message = makeMessage({ ...given, createdAt: new Date(Date.now() - hours * 60 * 60 * 1000) });
  expect(canRemoveMessage(message, false, isOwner)).toBe(isAllowed);
  expect(mockShow).toHaveBeenCalledTimes(alertCount);
});

test('a file may have 50 MiB', () => {
  const plan = { contentType: 'document', filename: 'plan.pdf' } as const;
  const size = 50 * 1024 * 1024;
  // Exactly the limit still passes, and so does a file of unknown size; one byte more fails.
  expect(checkFileSize({ ...plan, size })).toEqual({ isBelowMaxSize: true });
  expect(checkFileSize(plan)).toEqual({ isBelowMaxSize: true });
  expect(checkFileSize({ ...plan, size: size + 1 }).message).toBe('fileServiceFileTooBigBody plan.pdf 50');
  expect(checkFileSize({ contentType: 'video', size: size + 1 }).message).toBe('fileServiceVideoTooBigBody 50');
});
