import { current, isDraft } from '@reduxjs/toolkit';

type Fields = Record<string, unknown>;

/** Records of fields and lists, whose parts can be merged one by one. */
const hasParts = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !(value instanceof Date);

const areMergeable = (one: unknown, other: unknown): boolean =>
  hasParts(one) && hasParts(other) && Array.isArray(one) === Array.isArray(other);

/** Whether two values hold the same, whatever objects they are. */
export function isEqual(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) return true;
  if (one instanceof Date && other instanceof Date) return one.getTime() === other.getTime();
  if (!hasParts(one) || !hasParts(other) || !areMergeable(one, other)) return false;
  const keys = Object.keys(one);
  return (
    keys.length === Object.keys(other).length &&
    keys.every((key) => Object.hasOwn(other, key) && isEqual(one[key], other[key]))
  );
}

/** The source, with whatever is the same in both taken from what was there before. */
export function reuse<Value>(before: unknown, source: Value): Value;
export function reuse(before: unknown, source: unknown): unknown {
  if (isEqual(before, source)) return before;
  if (!hasParts(before) || !hasParts(source) || !areMergeable(before, source)) return source;
  const merged: Fields = Array.isArray(source) ? ([] as unknown as Fields) : {};
  for (const key of Object.keys(source)) merged[key] = reuse(before[key], source[key]);
  return merged;
}

/**
 * Makes the target equal to the source and returns it, or returns the source where the target can't become that. What
 * is the same in both stays the very object it was, so that selectors have nothing to compute. Only for a working copy
 * that a reducer was given: the target changes.
 */
export function mergeInPlace(target: unknown, source: unknown): unknown {
  // What is read through a reducer's copy gets a copy itself. With thousands of records that takes seconds, so all is
  // compared, and what changes is made, with the state below.
  const before = isDraft(target) ? current(target) : target;
  if (!hasParts(target) || !hasParts(before) || !hasParts(source) || !areMergeable(before, source)) {
    return isEqual(before, source) ? target : source;
  }

  if (Array.isArray(target)) {
    target.length = Math.min(target.length, Object.keys(source).length);
  } else {
    for (const key of Object.keys(before)) if (!Object.hasOwn(source, key)) delete target[key];
  }
  for (const [key, value] of Object.entries(source)) {
    const merged = reuse(before[key], value);
    if (!Object.hasOwn(before, key) || merged !== before[key]) target[key] = merged;
  }
  return target;
}
