/** Empty and absent texts come last. */
export function compareStrings(
  first: string | null | undefined,
  second: string | null | undefined,
  caseSensitive = false,
): -1 | 0 | 1 {
  // Null, undefined and '' all become '' here, so they count as equal. Order is by code unit, not
  // by locale.
  const [a = '', b = ''] = [first, second].map((text) => (caseSensitive ? text : text?.toLowerCase()) ?? '');
  if (a === b) return 0;
  if (!a) return 1;
  if (!b) return -1;
  return a < b ? -1 : 1;
}

export const capitalise = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1);

/**
 * The ellipsis comes on top of maxLength: 'abcdef' with 3 gives 'abc…', four characters.
 */
export const textEllipsis = (text: string, maxLength: number): string =>
  text.length > maxLength ? `${text.slice(0, maxLength)}…` : text;

export const stringContainsCharacters = (text: string | null | undefined): boolean => /\S/.test(text ?? '');

/**
 * Empty text gives false.
 */
export const onlyDigits = (text: string): boolean => /^\d+$/.test(text);
