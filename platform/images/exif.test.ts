/*
 * Checks with real encoded pictures that the camera's notes survive into a JPEG copy, and that
 * unusable input yields an empty array instead of an error.
 */
import sharp from 'sharp';
import { readExifForCopy } from './exif';

const paint = () => sharp({ create: { width: 8, height: 6, channels: 3, background: 'red' } });
const notes = { IFD0: { Make: 'Camera maker' }, IFD3: { GPSLatitudeRef: 'N', GPSLatitude: '48/1 51/1 23/1' } };

test.each(['jpeg', 'png', 'webp', 'avif'] as const)(
  'a copy of a picture in %s keeps what the camera noted, but for the turn that its pixels have made already',
  async (format) => {
    // Orientation 6 stands for a quarter turn, so a tag copied unchanged would fail the check for
    // 1.
    const photo = await paint().withExif(notes).withMetadata({ orientation: 6 }).toFormat(format).toBuffer();
    const copy = await paint().jpeg().toBuffer();
    const { exif, orientation } = await sharp(
      Buffer.concat([copy.subarray(0, 2), readExifForCopy(photo), copy.subarray(2)]),
    ).metadata();
    expect(orientation ?? 1).toBe(1);
    // Latin-1 maps each byte to one character, which makes plain text findable among binary data.
    const kept = exif?.toString('latin1');
    expect(kept).toContain('Camera maker');
  },
);

test.each<[string, () => Promise<Buffer>]>([
  ['another kind of picture', () => paint().withExif(notes).gif().toBuffer()],
  ['a photo without notes', () => paint().jpeg().toBuffer()],
  ['notes that break off', async () => (await paint().withExif(notes).jpeg().toBuffer()).subarray(0, 60)],
  ['notes that make no sense', async () => Buffer.from('ffd8ffe1000c457869660000ffffffff', 'hex')],
])('%s gives nothing to keep', async (_, make) => {
  // In the hex case the segment is well formed, but `ffffffff` follows its header where `II` or
  // `MM` must stand.
  expect(readExifForCopy(await make())).toHaveLength(0);
});
