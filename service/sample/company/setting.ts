/*
 * Groups makers, media, randomness and the present moment in one type, and defines time spans in
 * milliseconds.
 */
import type { Makers } from '../../makers';
import type { Random } from '../../random';
import type { Media } from '../media';

export type Setting = { make: Makers; media: Media; random: Random; now: Date };

export const minute = 60_000;
export const hour = 60 * minute;
export const day = 24 * hour;
