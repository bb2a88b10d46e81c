/*
 * Writes workbooks of one sheet, either a report with pictures or a plain table. Both turn their
 * content into rows of cells with the same helpers and leave the packing to the library. In a
 * report the pictures are no part of the cells: they are gathered in a list and tied to a row by
 * its number, so rows may only be added at the end.
 */
import writeFile, { type Image, type Row } from 'write-excel-file/node';
import { illustrateParts, scaleInto, toPictureRows } from './pictures';
import type { Cell, Report, Table } from './types';

const grey = '#6B6B76';
const font = { fontFamily: 'Calibri', fontSize: 11 };
/** In pixels. A row's height is given in points, of which 3 are 4 pixels. */
const pictureBox = { width: 170, height: 170 };
/** Office programs call a file broken that has a longer text in a cell. */
const longestText = 32_767;

const toText = (text: string) => ({ value: text.slice(0, longestText), type: String });

/**
 * Dates and numbers stay real values, so that a sheet can sort and add them up. The test is for
 * undefined, as 0 is a value too. Without value or text the cell is left empty.
 */
const toCell = ({ text, value, format }: Cell): Row[number] => {
  const look = { alignVertical: 'top', wrap: true, align: 'left' } as const;
  if (value instanceof Date) return { ...look, value, type: Date, format };
  if (value !== undefined) return { ...look, value, type: Number, format };
  return text ? { ...look, ...toText(text) } : null;
};

/** Some characters can't be in the name of a sheet, and no more than 31. */
const toSheetName = (title: string) =>
  title
    .replace(/[[\]:*?/\\']/g, ' ')
    .trim()
    .slice(0, 31)
    .trim() || 'Report';

export async function writeXlsx(report: Report): Promise<Uint8Array> {
  const rows: Row[] = [
    [{ ...toText(report.title), fontWeight: 'bold', fontSize: 18, height: 26 }],
    [{ ...toText(report.subtitle), textColor: grey }],
  ];
  const images: Image[] = [];
  for (const { title, note, answers } of await illustrateParts(report)) {
    // An empty row sets each part apart from what is above it.
    rows.push([]);
    if (title) rows.push([{ ...toText(title), fontWeight: 'bold', fontSize: 13, height: 20 }]);
    if (note) rows.push([{ ...toText(note), textColor: grey }]);
    for (const { pictures, label, quote, ...answer } of answers) {
      const beside = { textColor: grey, alignVertical: 'top', wrap: true } as const;
      const name = { ...toText(label), ...beside };
      if (quote) rows.push([null, { ...toText(`${quote.author}: ${quote.text}`), ...beside }]);
      // An answer with pictures only gets no row of its own; its label moves to the first row of
      // pictures.
      if (answer.text || pictures.length === 0) rows.push([name, toCell(answer)]);
      for (const [index, row] of toPictureRows(pictures).entries()) {
        const isFirst = index === 0 && !answer.text;
        const sizes = row.map((picture) => scaleInto(picture, pictureBox));
        // From pixels to points, with 4 pixels free above and below: a picture 170 high needs 178
        // pixels, which are 133.5 points.
        const height = (Math.max(...sizes.map((size) => size.height)) + 8) * 0.75;
        // Added before its pictures, since rows.length is then the number of this row, counted
        // from 1, which they are anchored to.
        rows.push([{ ...(isFirst ? name : toText('')), height }]);
        for (const [place, picture] of row.entries()) {
          images.push({
            ...(sizes[place] ?? pictureBox),
            content: picture.content,
            contentType: 'image/jpeg',
            dpi: 96,
            anchor: { row: rows.length, column: 2 },
            offsetX: place * (pictureBox.width + 8),
            offsetY: 4,
          });
        }
        const [{ words = '' } = {}] = row;
        if (words) rows.push([null, toCell({ text: words })]);
      }
    }
  }
  // In characters. 50 of them are about 355 pixels, enough for two pictures and the 8 pixels
  // between them, 348 in all.
  const columns = [{ width: 26 }, { width: 50 }];
  return writeFile(rows, { sheet: toSheetName(report.title), columns, images }, font).toBuffer();
}

/** One line for each record. */
export function writeTable({ title, header, rows }: Table): Promise<Uint8Array> {
  // The header comes first, as the one sticky row below is counted from the top.
  const cells = [
    header.map((name) => ({ ...toText(name), fontWeight: 'bold' as const })),
    ...rows.map((row) => row.map(toCell)),
  ];
  const columns = header.map(() => ({ width: 24 }));
  return writeFile(cells, { sheet: toSheetName(title), columns, stickyRowsCount: 1 }, font).toBuffer();
}
