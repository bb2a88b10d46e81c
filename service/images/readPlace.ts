import type { RawCoordinates } from 'shared/core/backend/raw';

const placeTag = 0x8825;
/** Each is followed by the tag of the angle. */
const latitudeReference = 1;
const longitudeReference = 3;
const directions: Readonly<Record<string, number>> = { N: 1, E: 1, S: -1, W: -1 };

/** The notes are directories of tags. A value of more than four bytes stands elsewhere, and its tag tells where. */
function readAngles(exif: Buffer): RawCoordinates {
  const notes = exif.toString('latin1', 0, 4) === 'Exif' ? exif.subarray(6) : exif;
  const view = new DataView(notes.buffer, notes.byteOffset, notes.byteLength);
  const isLittleEndian = view.getUint16(0) === 0x4949;
  const readNumber = (start: number) => view.getUint32(start, isLittleEndian);
  const readFraction = (start: number) => readNumber(start) / readNumber(start + 4);

  function findValue(directory: number, tag: number): number {
    const end = directory + 2 + view.getUint16(directory, isLittleEndian) * 12;
    for (let entry = directory + 2; entry < end; entry += 12) {
      if (view.getUint16(entry, isLittleEndian) === tag) return entry + 8;
    }
    throw new RangeError('The tag is missing');
  }
  const place = readNumber(findValue(readNumber(4), placeTag));
  function readAngle(reference: number): number {
    const direction = String.fromCharCode(view.getUint8(findValue(place, reference)));
    const degrees = readNumber(findValue(place, reference + 1));
    const angle = readFraction(degrees) + readFraction(degrees + 8) / 60 + readFraction(degrees + 16) / 3600;
    return angle * (directions[direction] ?? Number.NaN);
  }
  return { latitude: readAngle(latitudeReference), longitude: readAngle(longitudeReference) };
}

/** Where a picture was taken, as far as its camera has noted that. Without a fix, some note zeros. */
export function readPlace(exif: Buffer): RawCoordinates | undefined {
  try {
    const { latitude, longitude } = readAngles(exif);
    const isOnEarth = Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180;
    return isOnEarth && (latitude !== 0 || longitude !== 0) ? { latitude, longitude } : undefined;
  } catch {
    // Not noted, damaged, or cut off.
    return undefined;
  }
}
