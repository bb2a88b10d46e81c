import type { ToastKind } from './kinds';

export type BannerRecord = {
  readonly id: number;
  readonly kind: ToastKind;
  readonly title: string;
  readonly message: string;
  /** How often the same was told while it showed. Each time it stays anew. */
  readonly repetitions: number;
};

/** The banners on the screen and those to come. */
export type Line = {
  /** The current one, and those on their way out. */
  readonly shown: readonly BannerRecord[];
  readonly currentId?: number;
  readonly waiting: readonly BannerRecord[];
};

export const emptyLine: Line = { shown: [], waiting: [] };

const isSame = (one: BannerRecord, other: BannerRecord) =>
  one.kind === other.kind && one.title === other.title && one.message === other.message;

/** A newer banner takes the place of the last at once, unless that is an error: people get to read those. */
export function addBanner(line: Line, banner: BannerRecord): Line {
  const { shown, currentId, waiting } = line;
  const current = shown.find(({ id }) => id === currentId);
  if (current && isSame(current, banner) && waiting.length === 0) {
    const repeated = { ...current, repetitions: current.repetitions + 1 };
    return { ...line, shown: shown.map((other) => (other === current ? repeated : other)) };
  }
  if (waiting.some((other) => isSame(other, banner))) return line;
  const last = waiting.at(-1) ?? current;
  if (last?.kind === 'error') return { ...line, waiting: [...waiting, banner] };
  if (waiting.length > 0) return { ...line, waiting: [...waiting.slice(0, -1), banner] };
  return { ...line, shown: [...shown, banner], currentId: banner.id };
}

/** The current banner leaves, and the next one comes. */
export function endCurrent({ shown, waiting: [next, ...waiting] }: Line): Line {
  return { shown: next ? [...shown, next] : shown, currentId: next?.id, waiting };
}
