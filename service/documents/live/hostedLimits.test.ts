/*
 * Runs filters through `checkHostedLimits` without orders and expects either a quiet return or a
 * throw. Small builders put together the nested filters, and a table pairs each one with whether
 * it is served.
 */
import type { Filter, Value } from '../types';
import { checkHostedLimits } from './hostedLimits';

type Operator = Extract<Filter, { kind: 'field' }>['operator'];
const is = (operator: Operator, value: Value = 1, name = 'a'): Filter => ({
  kind: 'field',
  field: [name],
  operator,
  value,
});
const all = (...filters: Filter[]): Filter => ({ kind: 'all', filters });
const any = (...filters: Filter[]): Filter => ({ kind: 'any', filters });
const some = (length: number) => Array.from({ length }, (_, index) => index);
/**
 * Each condition gets a field of its own, so that eleven ranges count as eleven fields and not as
 * one.
 */
const many = (length: number, operator: Operator) => some(length).map((index) => is(operator, 1, `field${index}`));

test.each<[string, Filter, boolean]>([
  ['30 alternatives by lists', all(is('in', some(5)), is('array-contains-any', some(6))), true],
  ['31 alternatives by choices', all(any(...many(31, '==')), is('==')), false],
  ['32 alternatives of both kinds', all(is('in', some(16)), any(is('<'), is('>'))), false],
  ['two lists looked into at once', all(is('array-contains'), is('array-contains', 2)), false],
  ['two lists looked into, one or the other', any(is('array-contains'), is('array-contains', 2)), true],
  ['two exclusions', all(is('!='), is('!=', 2, 'b')), false],
  ['eleven excluded values', is('not-in', some(11)), false],
  ['a list that is one excluded value', is('!=', some(11)), true],
  ['ranges on eleven fields', all(...many(11, '>')), false],
  ['a hundred and one conditions', all(...many(101, '==')), false],
])('%s', (_, filter, isServed) => {
  // `toThrow` accepts whatever error comes, so a refused row has to break one limit alone: 101
  // `==` conditions still make a single alternative.
  const check = () => checkHostedLimits(filter, []);
  if (isServed) check();
  else expect(check).toThrow();
});
