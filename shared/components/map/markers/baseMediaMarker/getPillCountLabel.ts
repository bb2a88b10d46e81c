import { PILL_MAX_COUNT } from './constants';

/** Nothing where there is nothing to count. */
export function getPillCountLabel(count?: number): string | undefined {
  if (!count) return undefined;
  return count > PILL_MAX_COUNT ? `${PILL_MAX_COUNT}+` : String(count);
}
