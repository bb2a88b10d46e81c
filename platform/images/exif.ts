/** What a camera notes beside the pixels: when and where a picture was taken, and with what. */

/** It stands at the beginning of a JPEG file and takes 64 kB at most. */
export const exifSearchBytes = 128 * 1024;

const markerStart = 0xff;
const startOfPicture = 0xd8;
const startOfPixels = 0xda;
const applicationData = 0xe1;
/** Marker, length, "Exif" and two zeros. */
const headerLength = 10;
const orientationTag = 0x0112;
const upright = 1;

const viewOf = ({ buffer, byteOffset, byteLength }: Uint8Array) => new DataView(buffer, byteOffset, byteLength);

/** The whole segment, from the beginning of a file. Nothing for other kinds of pictures. */
function findExif(beginning: Uint8Array): Uint8Array<ArrayBuffer> | undefined {
  const view = viewOf(beginning);
  if (beginning[0] !== markerStart || beginning[1] !== startOfPicture) return undefined;
  let start = 2;
  while (start + headerLength <= beginning.length && beginning[start] === markerStart) {
    const marker = beginning[start + 1];
    if (marker === startOfPixels) return undefined;
    const end = start + 2 + view.getUint16(start + 2);
    const isExif =
      marker === applicationData && String.fromCharCode(...beginning.subarray(start + 4, start + 8)) === 'Exif';
    if (isExif) return end <= beginning.length ? new Uint8Array(beginning.subarray(start, end)) : undefined;
    start = end;
  }
  return undefined;
}

/** The copy's pixels are turned already. The small preview beside them isn't, so it is left out of the chain. */
function declareUpright(exif: Uint8Array): void {
  const view = viewOf(exif.subarray(headerLength));
  const isLittleEndian = view.getUint16(0) === 0x4949;
  const directory = view.getUint32(4, isLittleEndian);
  const entriesStart = directory + 2;
  const entriesEnd = entriesStart + view.getUint16(directory, isLittleEndian) * 12;
  for (let entry = entriesStart; entry < entriesEnd; entry += 12) {
    if (view.getUint16(entry, isLittleEndian) === orientationTag) view.setUint16(entry + 8, upright, isLittleEndian);
  }
  view.setUint32(entriesEnd, 0, isLittleEndian);
}

/** What an upright copy of the picture takes over, to be put behind its first two bytes. Empty when there is nothing. */
export function readExifForCopy(beginning: Uint8Array): Uint8Array<ArrayBuffer> {
  try {
    const exif = findExif(beginning);
    if (exif) declareUpright(exif);
    return exif ?? new Uint8Array();
  } catch {
    // Damaged, or cut off: the picture itself is worth more than its notes.
    return new Uint8Array();
  }
}
