/** Reads numbers of the lengths that the file itself names. */
class Reader {
  constructor(
    private readonly view: DataView,
    public place: number,
  ) {}

  read(bytes: number): number {
    let value = 0;
    for (const end = this.place + bytes; this.place < end; this.place += 1) {
      value = value * 256 + this.view.getUint8(this.place);
    }
    return value;
  }

  readName = () => String.fromCharCode(...Array.from({ length: 4 }, () => this.read(1)));
}

type Box = { name: string; start: number; end: number };

/** The boxes between two places: length, name and content, which may be boxes again. */
function* readBoxes(view: DataView, from: number, to: number): Generator<Box> {
  for (let place = from; place + 8 <= to; ) {
    const reader = new Reader(view, place);
    const length = reader.read(4);
    const name = reader.readName();
    // 1: it doesn't fit into four bytes. 0: all that is left.
    const end = length === 0 ? to : place + (length === 1 ? reader.read(8) : length);
    yield { name, start: reader.place, end };
    place = Math.max(end, reader.place);
  }
}

/** The number of the first item of a type. */
function findItemId(view: DataView, list: Box, type: string): number | undefined {
  const countLength = view.getUint8(list.start) === 0 ? 2 : 4;
  for (const entry of readBoxes(view, list.start + 4 + countLength, list.end)) {
    const idLength = view.getUint8(entry.start) < 3 ? 2 : 4;
    const fields = new Reader(view, entry.start + 4);
    const id = fields.read(idLength);
    fields.place += 2;
    if (fields.readName() === type) return id;
  }
  return undefined;
}

/** Where the item of that number lies in the file. */
function findItemPlace(view: DataView, { start }: Box, wanted: number) {
  const reader = new Reader(view, start);
  const version = reader.read(1);
  reader.place += 3;
  const lengths = reader.read(2);
  const [offsetLength, lengthLength, baseLength] = [lengths >> 12, (lengths >> 8) & 15, (lengths >> 4) & 15];
  const indexLength = version > 0 ? lengths & 15 : 0;
  const idLength = version < 2 ? 2 : 4;
  for (let left = reader.read(idLength); left > 0; left -= 1) {
    const id = reader.read(idLength);
    reader.place += version > 0 ? 4 : 2;
    const base = reader.read(baseLength);
    for (let parts = reader.read(2); parts > 0; parts -= 1) {
      reader.place += indexLength;
      const offset = base + reader.read(offsetLength);
      const length = reader.read(lengthLength);
      if (id === wanted) return { start: offset, end: offset + length };
    }
  }
  return undefined;
}

/** What a HEIC or AVIF file holds beside its picture. A table names the items, another one their places. */
export function findHeifItem(file: Uint8Array, type: string): Uint8Array | undefined {
  const view = new DataView(file.buffer, file.byteOffset, file.byteLength);
  const meta = [...readBoxes(view, 0, file.length)].find(({ name }) => name === 'meta');
  const tables = meta && [...readBoxes(view, meta.start + 4, meta.end)];
  const list = tables?.find(({ name }) => name === 'iinf');
  const places = tables?.find(({ name }) => name === 'iloc');
  const id = list && findItemId(view, list, type);
  const place = places && id !== undefined ? findItemPlace(view, places, id) : undefined;
  return place && file.subarray(place.start, place.end);
}
