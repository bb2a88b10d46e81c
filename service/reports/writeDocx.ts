/*
 * Builds a Word file in memory from a report. The pictures are loaded first, as everything after
 * that is put together in one go: runs go into paragraphs, those into cells and rows, and each
 * part with answers gets a table of its own. The finished tree is packed into bytes at the end.
 * Lengths are in twentieths of a point unless they belong to fonts, borders or pictures, which
 * have units of their own.
 */
import {
  BorderStyle,
  Document,
  Footer,
  HeadingLevel,
  ImageRun,
  Packer,
  PageNumber,
  Paragraph,
  Table,
  TableCell,
  TableRow,
  TextRun,
  WidthType,
} from 'docx';
import { type Illustrated, illustrateParts, type Picture, scaleInto } from './pictures';
import type { Report } from './types';

const font = 'Calibri';
const grey = '6B6B76';
/**
 * Given to the outer sides and between the columns, so that only the horizontal lines of a table
 * show.
 */
const none = { style: BorderStyle.NONE, size: 0, color: 'auto' };
/**
 * Border sizes are in eighths of a point, so this is half a point wide.
 */
const line = { style: BorderStyle.SINGLE, size: 4, color: 'E3E3E8' };
/** In twentieths of a point: what A4 leaves between its margins. */
const labelWidth = 2900;
/**
 * With the labels this makes 9600. A4 is 11906 wide and loses 1134 on each side, which leaves
 * 9638, so a wider column here would run into the margin.
 */
const valueWidth = 6700;

/**
 * In pixels, each 15 twentieths of a point. Two pictures of full width take 6000 of the 6580 that
 * a value cell has inside its margins, so a third goes on the next line.
 */
const pictureBox = { width: 200, height: 200 };

/**
 * The type is fixed, so the content has to be a JPEG.
 */
const toImageRun = (picture: Picture) =>
  new ImageRun({ type: 'jpg', data: picture.content, transformation: scaleInto(picture, pictureBox) });

/** Line breaks stay what they are. */
export const toTextRuns = (text: string, color?: string) =>
  text.split('\n').map((part, index) => new TextRun({ text: part, color, break: index > 0 ? 1 : 0 }));

/** Side by side, but for those with words below them. */
export const toPictureRuns = (pictures: readonly Picture[]) =>
  pictures.flatMap((picture, index) => {
    // A picture starts a new line if it has words or the one before it has. With words on the
    // second of three only, all three stand below each other; with none, a blank parts them.
    const isApart = index > 0 && (picture.words || pictures[index - 1]?.words);
    return [
      ...(isApart ? [new TextRun({ break: 1 })] : []),
      toImageRun(picture),
      ...toTextRuns(picture.words ? `\n${picture.words}` : ' '),
    ];
  });

/** Beside a line, as in the app. */
const toQuote = ({ author, text }: NonNullable<Illustrated['quote']>) =>
  new Paragraph({
    children: [new TextRun({ text: author, color: grey, bold: true }), ...toTextRuns(`\n${text}`, grey)],
    border: { left: { style: BorderStyle.SINGLE, size: 12, space: 6, color: grey } },
    indent: { left: 140 },
    spacing: { after: 80 },
  });

/**
 * The value cell holds the quote, then the text, then the pictures. A dash stands in when there is
 * neither text nor picture, even below a quote, so the cell never lacks the paragraph that Word
 * needs in it.
 */
function toRow({ label, text, pictures, quote }: Illustrated): TableRow {
  const margins = { top: 80, bottom: 80, left: 0, right: 120 };
  const images = toPictureRuns(pictures);
  const paragraphs = [
    ...(quote ? [toQuote(quote)] : []),
    ...(text || images.length === 0 ? [new Paragraph({ children: toTextRuns(text || '–') })] : []),
    ...(images.length > 0 ? [new Paragraph({ children: images })] : []),
  ];
  const name = new Paragraph({ children: toTextRuns(label, grey) });
  // A row with up to two pictures moves to the next page whole; one with more may break across
  // pages.
  return new TableRow({
    cantSplit: pictures.length < 3,
    children: [
      new TableCell({ children: [name], margins, width: { size: labelWidth, type: WidthType.DXA } }),
      new TableCell({ children: paragraphs, margins, width: { size: valueWidth, type: WidthType.DXA } }),
    ],
  });
}

/**
 * The widths are given here and again in each cell of toRow, and have to agree.
 */
const toTable = (answers: readonly Illustrated[]) =>
  new Table({
    columnWidths: [labelWidth, valueWidth],
    width: { size: labelWidth + valueWidth, type: WidthType.DXA },
    borders: { top: line, bottom: line, left: none, right: none, insideHorizontal: line, insideVertical: none },
    rows: answers.map(toRow),
  });

export async function writeDocx(report: Report): Promise<Uint8Array> {
  const parts = await illustrateParts(report);
  // Font sizes are in half points: 21 is 10.5 points, and the title's 40 is 20.
  const document = new Document({
    title: report.title,
    styles: {
      default: {
        document: { run: { font, size: 21 } },
        title: { run: { font, size: 40, bold: true } },
        heading1: { run: { font, size: 26, bold: true }, paragraph: { spacing: { before: 320, after: 120 } } },
      },
    },
    sections: [
      {
        properties: { page: { size: { width: 11906, height: 16838 }, margin: { left: 1134, right: 1134 } } },
        footers: {
          default: new Footer({
            children: [
              new Paragraph({
                children: [new TextRun({ children: [PageNumber.CURRENT, ' / ', PageNumber.TOTAL_PAGES], color: grey })],
              }),
            ],
          }),
        },
        children: [
          new Paragraph({ text: report.title, heading: HeadingLevel.TITLE }),
          new Paragraph({ children: [new TextRun({ text: report.subtitle, color: grey })], spacing: { after: 240 } }),
          ...parts.flatMap(({ title, note, answers }) => [
            ...(title ? [new Paragraph({ text: title, heading: HeadingLevel.HEADING_1 })] : []),
            ...(note
              ? [new Paragraph({ children: [new TextRun({ text: note, color: grey })], spacing: { after: 120 } })]
              : []),
            ...(answers.length > 0 ? [toTable(answers)] : []),
          ]),
        ],
      },
    ],
  });
  return Packer.toBuffer(document);
}
