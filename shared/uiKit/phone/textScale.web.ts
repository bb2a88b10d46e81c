import { useSyncExternalStore } from 'react';
import type { AdaptText } from './contract';

const STANDARD_SIZE = 16;

/** Asking the browser has it work out all styles, which at the start change with every component. */
let fontScale: number | undefined;
window.addEventListener('resize', () => {
  fontScale = undefined;
});

function subscribe(listener: () => void): () => void {
  window.addEventListener('resize', listener);
  return () => window.removeEventListener('resize', listener);
}
function getFontScale(): number {
  fontScale ??= Number.parseFloat(getComputedStyle(document.documentElement).fontSize) / STANDARD_SIZE;
  return fontScale;
}

/** By how much people have their texts enlarged, 1 for not at all. */
export const useFontScale = (): number => useSyncExternalStore(subscribe, getFontScale, () => 1);

/** Browsers enlarge only what is measured by their standard size. */
const toRelative = (pixels: number | undefined) =>
  typeof pixels === 'number' ? (`${pixels / STANDARD_SIZE}rem` as unknown as number) : pixels;

export const adaptText: AdaptText = ({ fontSize, lineHeight, ...style }, isScaled) =>
  isScaled
    ? { ...style, fontSize: toRelative(fontSize), lineHeight: toRelative(lineHeight) }
    : { ...style, fontSize, lineHeight };
