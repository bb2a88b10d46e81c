import { readFileSync } from 'node:fs';
import { parse } from 'opentype.js';

type Style = { size: number; color: string; halo: string };

/** Writes with a typeface of our own as outlines: a machine without fonts would draw boxes, or nothing. */
export function createLettering(file: string) {
  const { buffer, byteOffset, byteLength } = readFileSync(file);
  const font = parse(buffer.slice(byteOffset, byteOffset + byteLength));
  const widthOf = (text: string, size: number) => font.getAdvanceWidth(text, size);
  return {
    widthOf,
    /** Centred on x, its letters standing on y. */
    write(text: string, x: number, y: number, { size, color, halo }: Style): string {
      const d = font.getPath(text, x - widthOf(text, size) / 2, y, size).toPathData(1);
      return `<path d="${d}" stroke="${halo}" stroke-width="${size / 4}" stroke-linejoin="round"/><path d="${d}" fill="${color}"/>`;
    },
  };
}
