import type { ImageSize } from 'shared/core/domain/attachment';

/** The part of the list's width that a photo or film may take, and the most. */
const clamps = {
  portrait: { factor: 0.6, cap: 500 },
  landscape: { factor: 0.8, cap: 500 },
};
/** Width to height. What is narrower is cut above and below. */
const minPortraitRatio = 2 / 3;
const unknownHeightRatio = 0.7;

export const getRotation = ({ width, height }: ImageSize): keyof typeof clamps =>
  width > height ? 'landscape' : 'portrait';

const clampWidth = (rotation: keyof typeof clamps, listWidth: number): number =>
  Math.min(clamps[rotation].factor * listWidth, clamps[rotation].cap);

/** How large a picture of that many pixels stands in a list. A side of 0 stands for a size that nobody knows. */
export function getResizedDimensions(size: ImageSize = { width: 1, height: 1 }, listWidth: number): ImageSize {
  if (size.width === 0 || size.height === 0) {
    const width = clampWidth('landscape', listWidth);
    return { width, height: width * unknownHeightRatio };
  }
  const rotation = getRotation(size);
  const width = clampWidth(rotation, listWidth);
  const height = (size.height * width) / size.width;
  return { width, height: rotation === 'portrait' ? Math.min(height, width / minPortraitRatio) : height };
}
