import { findHeifItem } from './heif';

const viewOf = ({ buffer, byteOffset, byteLength }: Uint8Array) => new DataView(buffer, byteOffset, byteLength);
const textAt = (file: Uint8Array, start: number) => String.fromCharCode(...file.subarray(start, start + 4));

const startOfPixels = 0xda;
const applicationData = 0xe1;

/** A row of segments: a marker of two bytes, then the length. */
function findInJpeg(file: Uint8Array): Uint8Array | undefined {
  const view = viewOf(file);
  let start = 2;
  while (view.getUint8(start) === 0xff && view.getUint8(start + 1) !== startOfPixels) {
    const end = start + 2 + view.getUint16(start + 2);
    if (view.getUint8(start + 1) === applicationData && textAt(file, start + 4) === 'Exif')
      return file.subarray(start + 4, end);
    start = end;
  }
  return undefined;
}

/** A row of chunks: length, name, content and a checksum. */
function findInPng(file: Uint8Array): Uint8Array | undefined {
  const view = viewOf(file);
  for (let start = 8; start + 8 <= file.length; start += view.getUint32(start) + 12) {
    if (textAt(file, start + 4) === 'eXIf') return file.subarray(start + 8, start + 8 + view.getUint32(start));
  }
  return undefined;
}

/** A row of chunks: name, length and content, each beginning at an even place. */
function findInWebp(file: Uint8Array): Uint8Array | undefined {
  const view = viewOf(file);
  for (let start = 12, length = 0; start + 8 <= file.length; start += 8 + length + (length % 2)) {
    length = view.getUint32(start + 4, true);
    if (textAt(file, start) === 'EXIF') return file.subarray(start + 8, start + 8 + length);
  }
  return undefined;
}

/** Its first number tells how far behind it the notes begin. */
function findInHeif(file: Uint8Array): Uint8Array | undefined {
  const item = findHeifItem(file, 'Exif');
  return item?.subarray(4 + viewOf(item).getUint32(0));
}

function findIn(file: Uint8Array): Uint8Array | undefined {
  if (file[0] === 0xff && file[1] === 0xd8) return findInJpeg(file);
  if (textAt(file, 0) === '\x89PNG') return findInPng(file);
  if (textAt(file, 0) === 'RIFF' && textAt(file, 8) === 'WEBP') return findInWebp(file);
  return textAt(file, 4) === 'ftyp' ? findInHeif(file) : undefined;
}

/** The notes alone, which every kind of picture wraps in its own way. */
export function findExif(file: Uint8Array): Uint8Array | undefined {
  const found = findIn(file);
  const notes = found && textAt(found, 0) === 'Exif' ? found.subarray(6) : found;
  return notes && /^(II|MM)/.test(textAt(notes, 0)) ? notes : undefined;
}
