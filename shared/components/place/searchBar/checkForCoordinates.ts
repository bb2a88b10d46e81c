/*
 * Reads a latitude and a longitude out of free text.
 */
import type { Coordinates } from 'shared/core/runtime/helpers';

/**
 * Blanks may follow the separator but not precede it, so "45.5 , -73.6" is no pair.
 */
const coordinates = /([+-]?\d+(?:\.\d+)?)[,+]\s*([+-]?\d+(?:\.\d+)?)/;

/** Finds "48.85, 2.35" anywhere in a text. */
export function checkForCoordinates(text?: string): Coordinates | undefined {
  const match = coordinates.exec(text ?? '');
  if (!match) return undefined;
  const [latitude, longitude] = [Number(match[1]), Number(match[2])];
  return Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180 ? { latitude, longitude } : undefined;
}
