/*
 * Measures a filter tree against fixed limits and throws `InvalidInput` for the first one
 * exceeded. Two recursive counts follow the nesting of `all` and `any`, since alternatives and
 * list conditions depend on it. The other limits look at a flat list of the field conditions,
 * wherever they stand.
 */
import { InvalidInput } from '../invalidInput';
import type { Filter, Order } from '../types';

/** The hosted database writes a query out as alternatives, each a list of conditions that all hold. */
const mostAlternatives = 30;
const mostExclusions = 10;
const mostRangeFields = 10;
/** Of conditions and orders together. */
const mostConditions = 100;

type FieldFilter = Extract<Filter, { kind: 'field' }>;

const isOnLists = ({ operator }: FieldFilter) => operator.startsWith('array-contains');
const isExclusion = ({ operator }: FieldFilter) => operator === '!=' || operator === 'not-in';
const isRange = ({ operator }: FieldFilter) => /^[<>]/.test(operator);

const conditionsOf = (filter: Filter): readonly FieldFilter[] =>
  filter.kind === 'field' ? [filter] : filter.filters.flatMap(conditionsOf);

/**
 * Under `all`, each choice of one part meets each of the others, so counts multiply; under `any`
 * they add up. `in` with 16 values beside an `any` of two conditions makes 16 * 2 = 32, which is
 * refused.
 */
function countAlternatives(filter: Filter): number {
  if (filter.kind === 'field') {
    const isChoice = filter.operator === 'in' || filter.operator === 'array-contains-any';
    return isChoice && Array.isArray(filter.value) ? filter.value.length : 1;
  }
  const counts = filter.filters.map(countAlternatives);
  return filter.kind === 'all'
    ? counts.reduce((product, count) => product * count, 1)
    : counts.reduce((sum, count) => sum + count, 0);
}

/** The most that stand in one alternative. */
function countListConditions(filter: Filter): number {
  if (filter.kind === 'field') return Number(isOnLists(filter));
  const counts = filter.filters.map(countListConditions);
  // Branches of an `any` never stand in the same alternative, so the largest counts, not the sum:
  // two `array-contains` pass there, but not under `all`.
  return filter.kind === 'all' ? counts.reduce((sum, count) => sum + count, 0) : Math.max(...counts);
}

/** What works with this database has to work with the hosted one, so it refuses what that does. */
export function checkHostedLimits(filter: Filter | undefined, orders: readonly Order[]): void {
  if (!filter) return;
  const conditions = conditionsOf(filter);
  const exclusions = conditions.filter(isExclusion);
  // A field is an array of names, which a set would compare by identity. As text, `>` and `<` on
  // the same field count once.
  const rangeFields = new Set(conditions.filter(isRange).map(({ field }) => JSON.stringify(field)));
  const refusals: readonly (readonly [boolean, string])[] = [
    [countAlternatives(filter) > mostAlternatives, `The filters make more than ${mostAlternatives} alternatives`],
    [countListConditions(filter) > 1, 'Only one condition may look into a list'],
    [exclusions.length > 1, 'Only one condition may exclude values'],
    [
      exclusions.some(
        ({ operator, value }) => operator === 'not-in' && Array.isArray(value) && value.length > mostExclusions,
      ),
      `No more than ${mostExclusions} values may be excluded`,
    ],
    [rangeFields.size > mostRangeFields, `Ranges may be on ${mostRangeFields} fields`],
    [conditions.length + orders.length > mostConditions, `There are more than ${mostConditions} conditions and orders`],
  ];
  const refusal = refusals.find(([isRefused]) => isRefused);
  if (refusal) throw new InvalidInput(refusal[1]);
}
