/*
 * Checks how a section's elements are cut into groups, each written as one line: header index,
 * section, column keys.
 */
import { makeColumn, makeSection } from 'shared/core/domain/schema/testSchema';
import { gatherElementsFromSection } from './gatherElementsFromSection';

const a = makeColumn('a');
const b = makeColumn('b');
const c = makeColumn('c');
const hidden = makeColumn('hidden');

// In the second case `a` is closed as group 0 before `t` is entered, so `t` has one group before
// it and gets 2 * 1 = 2, and `c` gets 2 * 2 = 4.
test.each([
  ['columns around a section', [a, b, makeSection('s', [c]), hidden], ['0 root: a b', '2 s: c']],
  ['a section cut by another one', [makeSection('s', [a, makeSection('t', [b]), c])], ['0 s: a', '2 t: b', '4 s: c']],
  [
    'a section that begins with one',
    [a, makeSection('s', [makeSection('t', [b]), c])],
    ['0 root: a', '2 t: b', '4 s: c'],
  ],
  ['a section of which nothing shows', [a, makeSection('s', [hidden]), b], ['0 root: a', '2 root: b']],
  ['a hidden section, with all in it', [makeSection('hidden', [makeSection('t', [a])]), b], ['0 root: b']],
])('%s', (_, elements, expected) => {
  // The filter rejects by key alone, so `a` in the hidden section is lost with its parent.
  const groups = gatherElementsFromSection(makeSection('root', elements), ({ key }) => key !== 'hidden');
  const written = groups.map(({ headerIndice, editorsKeys, ...group }) => {
    const name = group.type === 'section' ? group.sectionKey : 'root';
    return `${headerIndice} ${name}: ${editorsKeys.join(' ')}`;
  });
  expect(written).toEqual(expected);
});
