/**
 * Orders two versions such as "3.12.1" by their numbers: 1 when the first is higher, -1 when it is lower, 0 when equal.
 * A part that is no number makes them incomparable. Missing parts aren't zeros: "2.1" is lower than "2.1.0".
 */
export function versionCompare(first: string, second: string): number {
  const firstParts = first.split('.');
  const secondParts = second.split('.');
  if (![...firstParts, ...secondParts].every((part) => /^\d+$/.test(part))) return Number.NaN;

  for (const [position, part] of firstParts.entries()) {
    const other = secondParts[position];
    if (other === undefined) return 1;
    const difference = Number(part) - Number(other);
    if (difference !== 0) return Math.sign(difference);
  }
  return firstParts.length < secondParts.length ? -1 : 0;
}
