import { findExif } from './exifInFile';

/** What a camera notes beside the pixels: when and where a picture was taken, and with what. */

/** Marker, length, "Exif" and two zeros. */
const headerLength = 10;
const longest = 0xffff + 2;
const orientationTag = 0x0112;
const upright = 1;

/** The copy's pixels are turned already. The small preview beside them isn't, so it is left out of the chain. */
function declareUpright(notes: Uint8Array): void {
  const view = new DataView(notes.buffer, notes.byteOffset, notes.byteLength);
  const isLittleEndian = view.getUint16(0) === 0x4949;
  const directory = view.getUint32(4, isLittleEndian);
  const entriesStart = directory + 2;
  const entriesEnd = entriesStart + view.getUint16(directory, isLittleEndian) * 12;
  for (let entry = entriesStart; entry < entriesEnd; entry += 12) {
    if (view.getUint16(entry, isLittleEndian) === orientationTag) view.setUint16(entry + 8, upright, isLittleEndian);
  }
  view.setUint32(entriesEnd, 0, isLittleEndian);
}

/** As a JPEG file holds them. */
function buildSegment(notes: Uint8Array): Uint8Array<ArrayBuffer> {
  const segment = new Uint8Array(headerLength + notes.length);
  if (segment.length > longest) throw new RangeError('The notes are too long');
  segment.set([0xff, 0xe1, (segment.length - 2) >> 8, (segment.length - 2) & 0xff, 0x45, 0x78, 0x69, 0x66]);
  segment.set(notes, headerLength);
  declareUpright(segment.subarray(headerLength));
  return segment;
}

/** What an upright JPEG copy of the picture takes over, to be put behind its first two bytes. Empty when there is nothing. */
export function readExifForCopy(picture: Uint8Array): Uint8Array<ArrayBuffer> {
  try {
    const notes = findExif(picture);
    return notes ? buildSegment(notes) : new Uint8Array();
  } catch {
    // Damaged, or cut off: the picture itself is worth more than its notes.
    return new Uint8Array();
  }
}

/** The JPEG copy with what was noted beside the picture that it was made from. */
export function takeOverExif(picture: Uint8Array, copy: Uint8Array): Uint8Array<ArrayBuffer> {
  const exif = readExifForCopy(picture);
  const whole = new Uint8Array(copy.length + exif.length);
  whole.set(copy.subarray(0, 2));
  whole.set(exif, 2);
  whole.set(copy.subarray(2), 2 + exif.length);
  return whole;
}
