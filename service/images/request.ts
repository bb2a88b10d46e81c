import { timingSafeEqual } from 'node:crypto';
import { z } from 'zod';
import { forbidden, Refusal } from '../callables/refusal';
import type { FileStore } from '../files/types';
import { decodePath } from '../http/decodePath';

const outputFormats = { jpg: 'jpeg', png: 'png', webp: 'webp', avif: 'avif' } as const;
export type OutputFormat = (typeof outputFormats)[keyof typeof outputFormats];

const number = z.string().transform(Number).pipe(z.number());
const box = z
  .string()
  .regex(/^\d+(\.\d+)?x\d+(\.\d+)?$/)
  .transform((text) => {
    // A side of no pixels would be no picture.
    const [width = 1, height = 1] = text.split('x').map((side) => Math.max(1, Math.round(Number(side))));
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
  const given = [...searchParams].filter(([, value]) => value !== '');
  const { data } = query.safeParse(Object.fromEntries(given));
  if (!data) throw new Refusal(400, 'InvalidImageRequest');
  const { containMax, coverMax, format, quality, lat, lon, debug } = data;
  return {
    ...(coverMax && { size: { ...coverMax, fit: 'outside' } }),
    ...(containMax && { size: { ...containMax, fit: 'inside' } }),
    ...(format && { format }),
    ...(quality && { quality }),
    ...(lat !== undefined && lon !== undefined && { position: { latitude: lat, longitude: lon } }),
    ...(debug && { isLabelled: true }),
  };
}

const isSame = (one: string, other: string) => {
  const [first, second] = [Buffer.from(one), Buffer.from(other)];
  return first.length === second.length && timingSafeEqual(first, second);
};

/**
 * The storage path behind an address that the file store has signed. The address is never called, so its host doesn't
 * matter: devices know this machine by different names.
 */
export function findStoragePath(files: FileStore, address: string | null): string {
  if (!address || !URL.canParse(address)) throw new Refusal(400, 'InvalidImageRequest');
  const { pathname, searchParams } = new URL(address);
  const root = new URL(files.downloadUrl('')).pathname;
  const storagePath = pathname.startsWith(root) ? decodePath(pathname.slice(root.length)) : '';
  if (!storagePath) throw forbidden();
  const signature = new URL(files.downloadUrl(storagePath)).searchParams.get('signature') ?? '';
  if (!isSame(searchParams.get('signature') ?? '', signature)) throw forbidden();
  return storagePath;
}
