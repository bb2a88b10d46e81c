/*
 * Checks the order of rows and the marking of gaps, both for a loaded chain and for kept runs that
 * stand in for it. Messages are made once and shared; a chain or a list of runs then picks which
 * of them are loaded.
 */
import { byId, makeMessage } from '../message/testMessages';
import { buildMessageRows, buildStandInRows } from './rows';
import { listOf } from './testLists';

/**
 * Only `d` and `refused` are the user's own, so `d` is the one stored message that `refused` can
 * give way to.
 */
const [a, b, refused, c, d, e] = ['a', 'b', 'refused', 'c', 'd', 'e'].map((id) =>
  makeMessage({ id, isReply: id !== 'd', ...(id === 'refused' && { isReply: false, sendingStatus: 'error' }) }),
);
const messages = byId(...[a, b, refused, c, d, e].flatMap((message) => message ?? []));
const sending = makeMessage({ id: 'sending', sendingStatus: 'sending' });

test.each([
  ['?abc|', [], ['a', 'b', 'c', 'refused']],
  ['?abc|', [sending], ['a', 'b', 'c', 'refused', 'sending']],
  ['?abcde|', [], ['a', 'b', 'c', 'refused', 'd', 'e']],
  ['?de|', [], ['d', 'e']],
  ['?abc?', [], ['a', 'b', 'c']],
])('what was refused gives way to what its author writes afterwards: %s and %j', (chain, waiting, expected) => {
  const list = listOf(chain);
  const anchor = [...list.values()][0];
  const optimisticMessages = [...(refused ? [refused] : []), ...waiting];
  const { messagesToDisplay } = buildMessageRows({ list, anchor, messages, optimisticMessages });
  expect(messagesToDisplay.map(({ id }) => id).reverse()).toEqual(expected);
});

test('what stands in for a conversation shows where messages are missing', () => {
  // `gone` and `hidden` have no message, so their runs vanish. Of the three left, all but the
  // oldest get a gap before their oldest row: `d` and `e`.
  const runs = [['gone'], ['a', 'b'], ['hidden'], ['d'], ['e']];
  const rows = buildStandInRows({ runs, writtenIds: new Set(), messages, optimisticMessages: [] });
  expect(rows.messagesToDisplay.map(({ id }) => id)).toEqual(['e', 'd', 'b', 'a']);
  expect([...(rows.idsAfterGap ?? [])].sort()).toEqual(['d', 'e']);
  expect(rows.isEndMissing).toBe(false);
  const announced = { runs: [['a', 'b'], []], writtenIds: new Set<string>(), messages };
  expect(buildStandInRows({ ...announced, optimisticMessages: [] }).isEndMissing).toBe(true);
  const { idsAfterGap, isEndMissing } = buildStandInRows({ ...announced, optimisticMessages: [sending] });
  expect([idsAfterGap, isEndMissing]).toEqual([new Set(['sending']), false]);
});
