/*
 * Checks the pure selection functions with tables of cases: pressing one item, then the state and
 * effect of "select all". Identifiers such as "hidden" are selected without being among the
 * visible items.
 */
import { getSelectAllState, toggleAll, toggleItem } from './selection';

/**
 * Only the identifier "off" makes a disabled item.
 */
const build = (identifier: string) => ({ identifier, label: identifier, disabled: identifier === 'off' });

test.each([
  ['one choice replaces all others', ['a', 'unknown'], 'b', {}, ['b']],
  ['one choice can be taken back', ['a'], 'a', {}, []],
  ['one choice stays with a minimum of one', ['a'], 'a', { minSelection: 1 }, ['a']],
  ['several choices keep their order', ['b', 'c'], 'a', { isMultiple: true }, ['b', 'c', 'a']],
  [
    'what is out of sight counts for the minimum',
    ['a', 'hidden'],
    'a',
    { isMultiple: true, minSelection: 2 },
    ['a', 'hidden'],
  ],
])('%s', (_, selected, pressed, rules, expected) => {
  // The rules come last in the spread, so a case can override the single choice.
  expect(toggleItem(selected, build(pressed), { isMultiple: false, ...rules })).toEqual(expected);
});

// In the first case `a` is selected and `b` isn't, hence "partial". The press takes back `a`
// alone: `off` is disabled and `hidden` isn't in sight.
test.each([
  [['a', 'off', 'hidden'], 'partial', ['off', 'hidden']],
  [['off', 'hidden'], 'none', ['off', 'hidden', 'a', 'b']],
  [['b', 'a'], 'all', []],
] as const)('with %j selected, "select all" stands at "%s" and leads to %j', (selected, state, expected) => {
  const visible = ['a', 'off', 'b'].map(build);
  expect(getSelectAllState(visible, new Set(selected))).toBe(state);
  expect(toggleAll(selected, visible)).toEqual(expected);
});

test('disabled items alone count as all selected', () => {
  expect(getSelectAllState([build('off')], new Set())).toBe('all');
});
