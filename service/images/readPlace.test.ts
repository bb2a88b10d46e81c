/*
 * Writes position notes into tiny pictures with sharp, reads the raw Exif block back and checks
 * what `readPlace` makes of it: the place in four formats, and nothing for notes that are
 * incomplete, impossible or cut short.
 */
import sharp from 'sharp';
import { readPlace } from './readPlace';

type Format = 'jpeg' | 'png' | 'webp' | 'avif';
/**
 * The two angles are written differently. 33 + 51/60 + 24.48/3600 gives 33.8568, negative for
 * south; 151 + 12.918/60 gives 151.2153, with the seconds left at 0.
 */
const sydney = {
  GPSLatitudeRef: 'S',
  GPSLatitude: '33/1 51/1 2448/100',
  GPSLongitudeRef: 'E',
  GPSLongitude: '151/1 12918/1000 0/1',
};

async function readFrom(format: Format, notes: Record<string, string>) {
  const picture = sharp({ create: { width: 8, height: 6, channels: 3, background: 'red' } });
  const photo = picture.withExif({ IFD0: { Make: 'Camera maker' }, IFD3: notes }).toFormat(format);
  const { exif } = await sharp(await photo.toBuffer()).metadata();
  return { exif, place: exif && readPlace(exif) };
}

test.each<Format>(['jpeg', 'png', 'webp', 'avif'])('a photo in %s tells where it was taken', async (format) => {
  const { place } = await readFrom(format, sydney);
  expect(place?.latitude).toBeCloseTo(-33.8568, 6);
  expect(place?.longitude).toBeCloseTo(151.2153, 6);
});

/**
 * Zero for both angles is well-formed, yet counts as no place.
 */
const zero = '0/1 0/1 0/1';

test.each<[string, Record<string, string>]>([
  ['nothing', {}],
  ['half of a place', { GPSLatitudeRef: 'N', GPSLatitude: '48/1 0/1 0/1' }],
  ['no place at all', { ...sydney, GPSLatitude: zero, GPSLongitude: zero }],
  ['a fraction of nothing', { ...sydney, GPSLatitude: '0/0 0/0 0/0' }],
  ['a place beyond the pole', { ...sydney, GPSLatitude: '91/1 0/1 0/1' }],
  ['a direction that there is not', { ...sydney, GPSLatitudeRef: 'X' }],
])('a photo that notes %s has none', async (_, notes) => {
  expect((await readFrom('jpeg', notes)).place).toBeUndefined();
});

test('notes that break off have none', async () => {
  const { exif = Buffer.of() } = await readFrom('jpeg', sydney);
  // Nothing at all, a bare beginning, and half of the block.
  const places = [0, 12, exif.length >> 1].map((length) => readPlace(exif.subarray(0, length)));
  expect(places).toEqual([undefined, undefined, undefined]);
});
