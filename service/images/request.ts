/*
 * Turns query parameters into a checked description of the copy to send, and separately a signed
 * address into a storage path. Each parameter is read as text and then converted, so one
 * unreadable value fails the whole parse. Bad input is answered with the same 400 in both
 * functions, while an address that the file store doesn't find is forbidden.
 */
import { z } from 'zod';
import type { FileStore } from '../files/types';
import { forbidden, Refusal } from '../http/refusal';

const outputFormats = { jpg: 'jpeg', png: 'png', webp: 'webp', avif: 'avif' } as const;
export type OutputFormat = (typeof outputFormats)[keyof typeof outputFormats];

/**
 * Text such as "abc" becomes NaN, which the second z.number() refuses.
 */
const number = z.string().transform(Number).pipe(z.number());
const box = z
  .string()
  .regex(/^\d+(\.\d+)?x\d+(\.\d+)?$/)
  .transform((text) => {
    // A side of no pixels would be no picture.
    const [width = 1, height = 1] = text.split('x').map((side) => Math.max(1, Math.round(Number(side))));
    // "0.4x99.6" gives 1 by 100.
    return { width, height };
  });

const query = z
  .object({
    containMax: box,
    coverMax: box,
    format: z.enum(['jpg', 'png', 'webp', 'avif']).transform((name) => outputFormats[name]),
    quality: number.pipe(z.number().min(1).max(100)).transform(Math.round),
    lat: number.pipe(z.number().min(-90).max(90)),
    lon: number.pipe(z.number().min(-180).max(180)),
    debug: z.string().transform((text) => text !== 'false' && text !== '0'),
  })
  .partial();

/** What a copy shall be like. Two requests that ask for the same are equal as JSON. */
export type CopyRequest = {
  size?: { width: number; height: number; fit: 'inside' | 'outside' };
  format?: OutputFormat;
  quality?: number;
  position?: { latitude: number; longitude: number };
  isLabelled?: true;
};

export function readCopyRequest(searchParams: URLSearchParams): CopyRequest {
  // Empty values count as not given. Otherwise "lat=" would become 0 and pass the range check.
  const given = [...searchParams].filter(([, value]) => value !== '');
  const { data } = query.safeParse(Object.fromEntries(given));
  if (!data) throw new Refusal(400, 'InvalidImageRequest');
  const { containMax, coverMax, format, quality, lat, lon, debug } = data;
  // Keys come in a fixed order and are left out when not given, which keeps equal requests equal
  // as JSON. With both boxes given, containMax wins because it's spread later.
  return {
    ...(coverMax && { size: { ...coverMax, fit: 'outside' } }),
    ...(containMax && { size: { ...containMax, fit: 'inside' } }),
    ...(format && { format }),
    ...(quality && { quality }),
    ...(lat !== undefined && lon !== undefined && { position: { latitude: lat, longitude: lon } }),
    ...(debug && { isLabelled: true }),
  };
}

/** The picture that is asked for by its signed address. The address itself is never called. */
export function findStoragePath(files: FileStore, address: string | null): string {
  // Checked first, as the URL constructor would throw a TypeError instead of a refusal.
  if (!address || !URL.canParse(address)) throw new Refusal(400, 'InvalidImageRequest');
  const storagePath = files.findByDownloadUrl(new URL(address));
  if (!storagePath) throw forbidden();
  return storagePath;
}
