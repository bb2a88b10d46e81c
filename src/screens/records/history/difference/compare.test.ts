/*
 * Checks what a change counts as added and as removed. The rows of the table give the value
 * before, the value after, and then the expected added and removed values, in this order.
 */
import type { ModularRecordProperty } from 'shared/core/domain/record/types';
import { getSimplifiedValuesFromModularRecordProperties as compare } from './compare';

const choices = (...value: string[]): ModularRecordProperty => ({ columnType: 'selectMultiple', value });
const one = (key: string): ModularRecordProperty => ({ columnType: 'selectSingle', value: [key] });
const people = (...value: string[]): ModularRecordProperty => ({ columnType: 'user', value });
const text = (value: string): ModularRecordProperty => ({ columnType: 'shortText', value });

// Only multiple choices are cut down to what differs. People come back whole, which is why ann is
// expected on both sides.
test.each([
  ['of several choices, those that came and went', choices('a', 'b'), choices('b', 'c'), ['c'], ['a']],
  ['nothing, where only their order changed', choices('a', 'b'), choices('b', 'a'), [], []],
  ['the only choice before and after', one('a'), one('b'), ['b'], ['a']],
  ['all people before and after', people('ann'), people('ann', 'ben'), ['ann', 'ben'], ['ann']],
  ['a first value', undefined, text('new'), 'new', undefined],
  ['a value that was erased', text('old'), undefined, undefined, 'old'],
])('a difference shows %s', (_, before, after, addedValue, removedValue) => {
  const difference = compare(before, after);
  expect([difference?.addedValue, difference?.removedValue]).toEqual([addedValue, removedValue]);
});

test('values of different kinds are not compared', () => {
  // The same 5 as a text and as a number has two column types, so there is no difference at all,
  // as when both sides are absent.
  expect(compare(text('5'), { columnType: 'number', value: 5 })).toBeUndefined();
  expect(compare(undefined, undefined)).toBeUndefined();
});
