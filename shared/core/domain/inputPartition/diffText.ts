import type { CursorSelection } from './span';

/** One stretch of two texts laid over each other, with neither flag where they are the same. */
export type Difference = {
  readonly length: number;
  readonly added?: boolean;
  readonly removed?: boolean;
  /** What was added. */
  readonly value?: string;
};

/**
 * Finds the one stretch that an edit replaced. Among equal characters the texts don't tell which of them changed; the
 * selection held before the edit does.
 *
 * What was added comes before what it replaces, so that a mention in which somebody types is asked about the typing.
 */
export function diffText(before: string, after: string, selection: CursorSelection): Difference[] {
  const shorter = Math.min(before.length, after.length);
  let alikeAtStart = 0;
  while (alikeAtStart < shorter && before[alikeAtStart] === after[alikeAtStart]) alikeAtStart += 1;
  let alikeAtEnd = 0;
  while (alikeAtEnd < shorter && before.at(-1 - alikeAtEnd) === after.at(-1 - alikeAtEnd)) alikeAtEnd += 1;

  const expectedStart = selection.end - Math.max(before.length - after.length, 0);
  const start = Math.min(alikeAtStart, Math.max(expectedStart, shorter - alikeAtEnd));
  const rest = Math.min(alikeAtEnd, shorter - start);
  const value = after.slice(start, after.length - rest);
  return [
    { length: start },
    { length: value.length, added: true, value },
    { length: before.length - rest - start, removed: true },
    { length: rest },
  ];
}
