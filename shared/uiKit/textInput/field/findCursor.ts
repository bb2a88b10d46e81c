/** Without what owners of fields put between the digits of a number, to be read more easily. */
const countLetters = (text: string) => text.replace(/[\s()./-]/g, '').length;

/** Where the cursor belongs in a text that has come in place of the typed one: before what was behind it. */
export function findCursor(typed: string, cursor: number, shown: string): number {
  const rest = typed.slice(cursor);
  if (typed.length >= shown.length && shown.endsWith(rest)) return shown.length - rest.length;
  // The first such place: a blank that somebody deletes comes back, and the next digit to be deleted is in front of it.
  const lettersBehind = countLetters(rest);
  let place = 0;
  while (countLetters(shown.slice(place)) > lettersBehind) place += 1;
  return place;
}
