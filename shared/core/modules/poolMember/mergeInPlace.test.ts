/*
 * Checks mergeInPlace on Immer drafts, as a reducer would use it. The table is about the resulting
 * value, the last test about which objects survive the merge.
 */
import { createNextState } from '@reduxjs/toolkit';
import { mergeInPlace } from './mergeInPlace';

const noon = new Date('2027-01-01T12:00:00Z');
const later = new Date('2027-01-01T13:00:00Z');

test.each<[string, unknown, unknown]>([
  ['fields come, change and go', { a: 1, b: { c: 2 }, e: 3 }, { b: { c: 2 }, d: 3, e: 4 }],
  ['a list gets shorter', ['x', 'y', 'z'], ['x', 'y']],
  ['a list gets longer', [{ id: 1 }], [{ id: 1 }, { id: 2 }]],
  ['a list in place of a record', { roles: { a: 1 } }, { roles: ['a'] }],
  ['a date in place of a text', { at: 'noon' }, { at: noon }],
  ['another date', { at: noon }, { at: later }],
  ['a date in place of a record', { at: {} }, { at: noon }],
  ['something in place of nothing', { a: null }, { a: { b: 1 } }],
  ['nothing in place of something', { a: { b: 1 }, c: 1 }, { a: null, c: undefined }],
])('%s', (_case, before, source) => {
  // The value sits in a field because mergeInPlace may return either the target or the source, and
  // assigning the result covers both.
  const merged = createNextState({ held: before }, (state: { held: unknown }) => {
    state.held = mergeInPlace(state.held, source);
  });
  // Strict equality also tells a field that holds undefined, such as c in the last row, from one
  // that is absent.
  expect(merged.held).toStrictEqual(source);
});

test('what is the same stays the same object', () => {
  const before = { ann: { roles: ['std'], at: noon }, bob: { roles: ['ext'], at: noon } };
  // The objects and dates are new, but only bob's role differs in content, so ann must stay the
  // same object.
  const copy = { ann: { roles: ['std'], at: new Date(noon) }, bob: { roles: ['std'], at: new Date(noon) } };
  const merge = (source: unknown) => createNextState(before, (draft) => void mergeInPlace(draft, source));

  const merged = merge(copy);
  expect(merged.ann).toBe(before.ann);
  expect(merged.bob).toEqual(copy.bob);
  // Nothing differs here, so nothing is written to the draft and Immer returns the state it was
  // given.
  expect(merge({ ann: copy.ann, bob: { ...before.bob } })).toBe(before);
});
