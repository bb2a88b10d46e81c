import type { Makers } from '../../makers';
import type { Media } from '../media';
import type { Random } from '../random';

export type Setting = { make: Makers; media: Media; random: Random; now: Date };

export const minute = 60_000;
export const hour = 60 * minute;
export const day = 24 * hour;
