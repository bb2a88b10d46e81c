import { open } from 'node:fs/promises';
import sharp, { type Metadata, type Sharp } from 'sharp';
import { Refusal } from '../http/refusal';
import type { CopyRequest, OutputFormat } from './request';

/** How files begin. Drawings and documents are left out: their readers do more than decode pixels. */
const signatures: readonly (readonly [pattern: RegExp, contentType: string])[] = [
  [/^\xff\xd8\xff/, 'image/jpeg'],
  [/^\x89PNG/, 'image/png'],
  [/^GIF8/, 'image/gif'],
  [/^RIFF.{4}WEBP/s, 'image/webp'],
  [/^.{4}ftypavi[fs]/s, 'image/avif'],
  [/^(II\*\0|MM\0\*)/, 'image/tiff'],
];

/** Not its name but its content tells what a file is. Nothing for what is no picture. */
export async function readPictureType(path: string): Promise<string | undefined> {
  const file = await open(path);
  try {
    const { buffer, bytesRead } = await file.read(Buffer.alloc(12), 0, 12, 0);
    const beginning = buffer.toString('latin1', 0, bytesRead);
    return signatures.find(([pattern]) => pattern.test(beginning))?.[1];
  } finally {
    await file.close();
  }
}

/** The largest sensors take 200 megapixels. A small file may claim any number. */
const maximumPixels = 220_000_000;
/** All pictures of an animation lie in memory together. */
const maximumAnimatedPixels = 50_000_000;
const maximumSeconds = 30;

const options = { limitInputPixels: maximumPixels, failOn: 'error', sequentialRead: true } as const;

/** Photos stay what every program opens. What may be transparent or move needs the other format. */
const usualFormat = ({ format }: Metadata): OutputFormat => (format === 'jpeg' ? 'jpeg' : 'webp');

const encode: Readonly<Record<OutputFormat, (picture: Sharp, quality: number) => Sharp>> = {
  // Paper is white, and so is what shows through where this format knows no transparency.
  jpeg: (picture, quality) => picture.flatten({ background: 'white' }).jpeg({ quality }),
  png: (picture) => picture.png(),
  webp: (picture, quality) => picture.webp({ quality, effort: 2 }),
  avif: (picture, quality) => picture.avif({ quality, effort: 1 }),
};

/** As pictures hold a position: degrees, minutes and seconds, each as a fraction. */
function writeAngle(degrees: number): string {
  const total = Math.round(Math.abs(degrees) * 3600 * 1000);
  return `${Math.floor(total / 3_600_000)}/1 ${Math.floor(total / 60_000) % 60}/1 ${total % 60_000}/1000`;
}

const writePosition = ({ latitude, longitude }: NonNullable<CopyRequest['position']>) => ({
  IFD3: {
    GPSLatitudeRef: latitude < 0 ? 'S' : 'N',
    GPSLatitude: writeAngle(latitude),
    GPSLongitudeRef: longitude < 0 ? 'W' : 'E',
    GPSLongitude: writeAngle(longitude),
  },
});

/** Writes onto the picture what came out, for whoever looks into a blurred or heavy one. */
async function label(content: Buffer, format: OutputFormat, quality: number): Promise<Buffer> {
  const { width, height } = await sharp(content).metadata();
  const text = `${width}×${height} ${format} ${Math.ceil(content.length / 1024)} kB`;
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
    <rect width="100%" height="24" fill="#000a"/><text x="6" y="17" font-size="14" fill="#fff">${text}</text></svg>`;
  return encode[format](sharp(content).composite([{ input: Buffer.from(drawing) }]), quality).toBuffer();
}

export type PictureCopy = { content: Buffer; format: OutputFormat };

async function convert(path: string, request: CopyRequest): Promise<PictureCopy & { quality: number }> {
  const metadata = await sharp(path, options).metadata();
  const { pages = 1, width, height } = metadata;
  const isAnimated = pages > 1 && width * height * pages <= maximumAnimatedPixels;
  const { size, position, format = usualFormat(metadata) } = request;
  // Without a size it's the picture itself that somebody wants to keep.
  const quality = request.quality ?? (size ? 80 : 95);
  let picture = sharp(path, { ...options, animated: isAnimated && format === 'webp' })
    .autoOrient()
    .timeout({ seconds: maximumSeconds });
  if (size) picture = picture.resize({ ...size, withoutEnlargement: true });
  else picture = picture.keepExif();
  if (position) picture = picture.withExifMerge(writePosition(position));
  return { format, quality, content: await encode[format](picture, quality).toBuffer() };
}

/** Makes the copy that is asked for, upright and never larger than the original. */
export async function copyPicture(path: string, request: CopyRequest): Promise<PictureCopy> {
  // Broken, beyond the limits, or of a kind that only claims to be a picture.
  const copy = await convert(path, request).catch(() => {
    throw new Refusal(415, 'UnreadableImage', 'The picture can not be read');
  });
  return request.isLabelled ? { ...copy, content: await label(copy.content, copy.format, copy.quality) } : copy;
}
