/*
 * Checks how reactions are grouped by emoji and how the groups are ordered on either side of the
 * conversation. `String` stands in for the naming function, so user ids come back as names.
 */
import { describeReactions, orderReactions } from './describeReactions';

const at = (hour: number) => new Date(2026, 0, 1, hour);

test('reactions are counted by emoji, and stand in the order of the first of each', () => {
  const descriptions = describeReactions(
    {
      ann: { emoji: '👍', reactedAt: at(10) },
      ben: { emoji: '❤️', reactedAt: at(9) },
      zoe: { emoji: '👍', reactedAt: at(8) },
    },
    String,
  );
  // Ann is met first but reacted at 10, Zoe at 8: the names keep the order of the object, the time
  // is the minimum.
  expect(descriptions['👍']).toEqual({ names: ['ann', 'zoe'], count: 2, firstReactedAt: at(8).getTime() });
  const order = (isReply: boolean) => orderReactions(descriptions, isReply).map(([emoji]) => emoji);
  expect([order(true), order(false)]).toEqual([
    ['👍', '❤️'],
    ['❤️', '👍'],
  ]);
});

test('those of the same moment stand in the same order on both sides', () => {
  // "b" is put in first, so "a" can lead only through the comparison of the emojis themselves.
  const both = { ann: { emoji: 'b', reactedAt: at(1) }, ben: { emoji: 'a', reactedAt: at(1) } };
  for (const isReply of [true, false]) {
    expect(orderReactions(describeReactions(both, String), isReply).map(([emoji]) => emoji)).toEqual(['a', 'b']);
  }
});
