/**
 * A browser closes a page at once, and may store nothing of what is written in that moment. So it asks people to stay if
 * the function answers that it had something to write. Gives what ends it. A phone leaves its apps the time.
 */
export const holdPage =
  (_write: () => boolean): (() => void) =>
  () => {};
