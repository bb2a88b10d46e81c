import type { ImageSize } from 'shared/core/files/imageProxy';

/** A copy of a picture that has been loaded. */
export type ImageVersion = ImageSize & { uri: string };

export const calculateDiagonalLength = ({ width, height }: ImageSize): number => Math.sqrt(width ** 2 + height ** 2);

export const floorDecimals = (value: number, decimals = 3): number =>
  Math.floor(value * 10 ** decimals) / 10 ** decimals;

/**
 * The version whose diagonal is nearest to the wanted one, in proportion. Of two that are as near, the wider one, or
 * without `biggerIsBetter` the narrower one.
 */
export function getClosestImage<Version extends ImageSize>(
  versions: readonly Version[],
  wanted: ImageSize,
  { biggerIsBetter = true }: { biggerIsBetter?: boolean } = {},
): Version | undefined {
  const wantedDiagonal = calculateDiagonalLength(wanted);
  let closest: Version | undefined;
  let closestDistance = Number.POSITIVE_INFINITY;
  for (const version of versions) {
    const diagonal = calculateDiagonalLength(version);
    const distance = floorDecimals(1 - Math.min(diagonal, wantedDiagonal) / Math.max(diagonal, wantedDiagonal));
    const isBetterTie =
      closest &&
      distance === closestDistance &&
      (biggerIsBetter ? version.width > closest.width : version.width < closest.width);
    if (distance < closestDistance || isBetterTie) {
      closest = version;
      closestDistance = distance;
    }
  }
  return closest;
}
