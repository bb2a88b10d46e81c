/*
 * Checks the budgets with a clock that the tests move by hand, and with a system clock that is set
 * back.
 */
import { createBudgets } from '.';

test('what was used comes back bit by bit, to each for themselves', () => {
  let now = 0;
  const budgets = createBudgets(() => now);
  const countUses = (who: string) => {
    for (let count = 0; ; count++) {
      try {
        budgets.spend('send codes to one person', who);
      } catch {
        return count;
      }
    }
  };
  // Ten uses in ten minutes make one minute for each, so an eleventh would need eleven minutes and
  // is refused.
  expect([countUses('ann'), countUses('ann'), countUses('ben')]).toEqual([10, 0, 10]);
  now += 3 * 60_000;
  expect(countUses('ann')).toBe(3);
  now += 60 * 60_000;
  expect(countUses('ann')).toBe(10);
  budgets.restore('send codes to one person', 'ann');
  expect(countUses('ann')).toBe(10);
});

test('nobody waits for a clock that was set back', () => {
  const clock = jest.spyOn(Date, 'now').mockReturnValue(2 * 3_600_000);
  const budgets = createBudgets();
  budgets.charge('work', 'ann', 1_000);
  clock.mockReturnValue(3_600_000);
  // Reckoned by Date.now, the wait would be nearly an hour.
  expect(budgets.waitFor('work', 'ann')).toBe(0);
  clock.mockRestore();
});

test('whoever has used more than there is waits until it is paid off', () => {
  let now = 0;
  const budgets = createBudgets(() => now);
  budgets.charge('work', 'ann', 9_000);
  expect(budgets.waitFor('work', 'ann')).toBe(0);
  budgets.charge('work', 'ann', 2_000);
  // 11,000 ms of work take 55,000 ms to come back, 5,000 more than the limit's 50,000.
  expect(budgets.waitFor('work', 'ann')).toBe(5_000);
  now += 5_000;
  expect(budgets.waitFor('work', 'ann')).toBe(0);
});
