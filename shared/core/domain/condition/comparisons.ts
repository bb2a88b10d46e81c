/*
 * Holds the comparisons that conditions are made of, one table for each kind of value. In each,
 * `read` turns whatever a column holds, even nothing, into one comparable form, and `tests` maps a
 * predicate's name to its check. The checks can stay this plain because `read` has dealt with
 * missing and mistyped values first.
 */
import type { Comparison } from './predicates';
import { normalizeTextForSearch } from './searchText';

/** An unchecked box counts as empty, the number 0 does not. */
export const valueIsEmpty = (value: unknown): boolean =>
  value === undefined ||
  value === null ||
  value === '' ||
  value === false ||
  (Array.isArray(value) && value.length === 0);

export const emptiness: Comparison<boolean> = {
  read: valueIsEmpty,
  tests: { isEmpty: (isEmpty) => isEmpty, isNotEmpty: (isEmpty) => !isEmpty },
};

/**
 * Strict equality, so a `read` used with it has to give primitives: two equal dates or lists would
 * differ as objects.
 */
const sameness = {
  is: (own: unknown, wanted: unknown) => own === wanted,
  isNot: (own: unknown, wanted: unknown) => own !== wanted,
};

/** Choices and users are lists of keys, single ones as well. */
type Keys = readonly unknown[];

export const readKeys = (value: unknown): Keys => (Array.isArray(value) ? value : []);

export const severalKeys: Comparison<Keys> = {
  read: readKeys,
  tests: {
    isExactly: (own, wanted) => own.length === wanted.length && own.every((key) => wanted.includes(key)),
    hasAnyOf: (own, wanted) => own.some((key) => wanted.includes(key)),
    // `every` holds for an empty `wanted`, so the length check is what makes an empty list fail:
    // [] has all of [] is false, ['a'] has all of [] is true.
    hasAllOf: (own, wanted) => own.length > 0 && wanted.every((key) => own.includes(key)),
    hasNoneOf: (own, wanted) => !own.some((key) => wanted.includes(key)),
  },
};

/**
 * An empty list and a missing value both read as undefined, so "is" holds between two empty
 * choices.
 */
export const sameKey: Comparison<unknown> = { read: (value) => readKeys(value)[0], tests: sameness };

export const oneOfKeys: Comparison<Keys> = {
  read: readKeys,
  tests: {
    isAnyOf: ([own], wanted) => own !== undefined && wanted.includes(own),
    // No choice at all is none of the wanted ones, so an empty value passes here and fails
    // `isAnyOf`.
    isNoneOf: ([own], wanted) => own === undefined || !wanted.includes(own),
  },
};

export const texts: Comparison<string> = {
  read: (value) => normalizeTextForSearch(typeof value === 'string' ? value : ''),
  tests: {
    ...sameness,
    contains: (own, wanted) => own.includes(wanted),
    doesNotContain: (own, wanted) => !own.includes(wanted),
  },
};

/** Where a number is missing, nothing but "unequal" holds. */
export const numbers: Comparison<number> = {
  // NaN is unequal even to itself and neither less nor greater than anything, which makes the
  // other tests fail without a check of their own.
  read: (value) => (typeof value === 'number' ? value : Number.NaN),
  tests: {
    equalSymbol: (own, wanted) => own === wanted,
    unequalSymbol: (own, wanted) => own !== wanted,
    lessThanSymbol: (own, wanted) => own < wanted,
    lessThanOrEqualSymbol: (own, wanted) => own <= wanted,
    greaterThanSymbol: (own, wanted) => own > wanted,
    greaterThanOrEqualSymbol: (own, wanted) => own >= wanted,
  },
};

/** Compares days: a date picked without a time has one all the same. */
export const days: Comparison<number> = {
  // Midnight of the local day in milliseconds, set on a copy since `setHours` changes its date.
  // 12:30 and 09:00 of one day give the same number.
  read: (value) => (value instanceof Date ? new Date(value).setHours(0, 0, 0, 0) : Number.NaN),
  tests: {
    ...sameness,
    isBefore: (own, wanted) => own < wanted,
    isAfter: (own, wanted) => own > wanted,
    isEqualOrBefore: (own, wanted) => own <= wanted,
    isEqualOrAfter: (own, wanted) => own >= wanted,
  },
};

/**
 * A box that was never touched reads as false, the same as one that was unchecked.
 */
export const checks: Comparison<boolean> = { read: (value) => value === true, tests: sameness };
