/** A document of one page that a JPEG picture fills. */
export function makePdf(jpeg: Buffer, { width, height }: { width: number; height: number }): Buffer {
  // The width is fixed and the height follows the picture's proportions: 1280 by 960 gives 631.5,
  // rounded to 632.
  const page = { width: 842, height: Math.round((842 * height) / width) };
  // An image in PDF is one unit wide and high, so the matrix stretches it to the page.
  const drawing = `q ${page.width} 0 0 ${page.height} 0 0 cm /Picture Do Q`;
  // DCTDecode lets the JPEG bytes go in as they are. Width and height must be those of the picture
  // itself.
  const picture = `/Type /XObject /Subtype /Image /Width ${width} /Height ${height} /ColorSpace /DeviceRGB /BitsPerComponent 8 /Filter /DCTDecode`;
  // The position decides the object number, counted from 1. References such as 5 0 R rely on this
  // order.
  const objects: readonly (readonly [dictionary: string, stream?: Buffer])[] = [
    ['/Type /Catalog /Pages 2 0 R'],
    ['/Type /Pages /Kids [3 0 R] /Count 1'],
    [
      `/Type /Page /Parent 2 0 R /MediaBox [0 0 ${page.width} ${page.height}] /Contents 4 0 R /Resources << /XObject << /Picture 5 0 R >> >>`,
    ],
    ['', Buffer.from(drawing)],
    [picture, jpeg],
  ];
  const parts: Buffer[] = [Buffer.from('%PDF-1.4\n')];
  const offsets: number[] = [];
  let length = parts[0]?.length ?? 0;
  // Everything before the table goes through here, so that length stays the byte position of
  // whatever comes next.
  const add = (part: Buffer) => {
    parts.push(part);
    length += part.length;
  };
  for (const [index, [dictionary, stream]] of objects.entries()) {
    offsets.push(length);
    add(Buffer.from(`${index + 1} 0 obj\n<< ${dictionary}${stream ? ` /Length ${stream.length}` : ''} >>\n`));
    if (stream) add(Buffer.concat([Buffer.from('stream\n'), stream, Buffer.from('\nendstream\n')]));
    add(Buffer.from('endobj\n'));
  }
  // An entry must be exactly 20 bytes long, hence the padding and the space before the line break.
  const table = offsets.map((offset) => `${String(offset).padStart(10, '0')} 00000 n \n`).join('');
  const size = objects.length + 1;
  const end = `xref\n0 ${size}\n0000000000 65535 f \n${table}trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${length}\n%%EOF\n`;
  return Buffer.concat([...parts, Buffer.from(end)]);
}
