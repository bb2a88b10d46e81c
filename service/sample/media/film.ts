type Film = { width: number; height: number; framesPerSecond: number };

/** An element of the container: its id, its length, its content. */
function element(id: string, ...content: readonly Buffer[]): Buffer {
  const body = Buffer.concat(content);
  const length = Buffer.alloc(8);
  length.writeUInt32BE(0x01000000);
  length.writeUInt32BE(body.length, 4);
  return Buffer.concat([Buffer.from(id, 'hex'), length, body]);
}

const text = (id: string, value: string) => element(id, Buffer.from(value));

function number(id: string, value: number): Buffer {
  const bytes = Buffer.alloc(4);
  bytes.writeUInt32BE(value);
  return element(id, bytes);
}

function decimal(id: string, value: number): Buffer {
  const bytes = Buffer.alloc(8);
  bytes.writeDoubleBE(value);
  return element(id, bytes);
}

/** A WebP picture is one frame of VP8 film behind a header of 20 bytes. */
const frameOf = (webp: Buffer) => webp.subarray(20, 20 + webp.readUInt32LE(16));

/** Strings pictures together into a WebM film: no encoder is needed, since every frame stands on its own. */
export function makeFilm(pictures: readonly Buffer[], { width, height, framesPerSecond }: Film): Buffer {
  const header = element(
    '1a45dfa3',
    number('4286', 1),
    number('42f7', 1),
    number('42f2', 4),
    number('42f3', 8),
    text('4282', 'webm'),
    number('4287', 2),
    number('4285', 2),
  );
  const timeOf = (frame: number) => Math.round((frame * 1000) / framesPerSecond);
  const information = element(
    '1549a966',
    number('2ad7b1', 1_000_000),
    decimal('4489', timeOf(pictures.length)),
    text('4d80', 'sample'),
    text('5741', 'sample'),
  );
  const picture = element('e0', number('b0', width), number('ba', height));
  const track = element('ae', number('d7', 1), number('73c5', 1), number('83', 1), text('86', 'V_VP8'), picture);
  const blocks = pictures.map((webp, frame) => {
    const start = Buffer.from([0x81, 0, 0, 0x80]);
    start.writeInt16BE(timeOf(frame), 1);
    return element('a3', start, frameOf(webp));
  });
  const tracks = element('1654ae6b', track);
  const cluster = element('1f43b675', number('e7', 0), ...blocks);
  return Buffer.concat([header, element('18538067', information, tracks, cluster)]);
}
