import type { ImageSize } from './contract';

/** The largest size in whole pixels that fits into the box with the picture's proportions, never beyond its own. */
export function fitInto(box: ImageSize, { width, height }: ImageSize): ImageSize {
  const scale = Math.min(box.width / width, box.height / height, 1);
  return { width: Math.max(Math.round(width * scale), 1), height: Math.max(Math.round(height * scale), 1) };
}
