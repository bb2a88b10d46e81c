/*
 * Draws a report straight onto A4 pages, from top to bottom. The helpers inside writePdf share one
 * cursor, document.y: each draws at it and leaves it where the next should go on, so their order
 * is the order on the page. Pages are kept in memory until the end, because the footers name the
 * total, which is known only once everything is drawn.
 */
import { join } from 'node:path';
import { buffer } from 'node:stream/consumers';
import PDFDocument from 'pdfkit';
import { type Illustrated, illustrateParts, scaleInto, toPictureRows } from './pictures';
import type { Report } from './types';

/**
 * Looked up from the folder of the running code, so moving that code means changing this path too.
 */
const fonts = join(__dirname, '../../assets/fonts');
const ink = '#1D1D29';
const grey = '#6B6B76';
const line = '#E3E3E8';
const margin = 50;
const labelWidth = 150;
const gap = 16;
/**
 * In points. A second picture in a row starts at 216 + 164 = 380 and ends at 538, just inside the
 * right margin at 545; a third would not fit.
 */
const pictureBox = { width: 158, height: 158 };

/** The typeface has one blank only, and one look of each emoji: nothing for the marks that choose another. */
const clean = (text: string) =>
  text
    .replace(/[\u00a0\u2000-\u200a\u202f]/g, ' ')
    .replace(/\u200d[\u2640\u2642]|[\u200b-\u200f]|\ufe0f|\p{Emoji_Modifier}/gu, '');

export async function writePdf(report: Report): Promise<Uint8Array> {
  const parts = await illustrateParts(report);
  const document = new PDFDocument({ size: 'A4', margin, bufferPages: true, info: { Title: report.title } });
  // Reading starts before anything is drawn, but the promise settles only after document.end()
  // below.
  const content = buffer(document);
  document.registerFont('regular', join(fonts, 'report-regular.ttf'));
  document.registerFont('bold', join(fonts, 'report-bold.ttf'));
  const { width, height } = document.page;
  const valueLeft = margin + labelWidth + gap;
  const valueWidth = width - margin - valueLeft;
  const bottom = height - margin;

  /** Begins a new page for what doesn't fit on this one but would on a whole one. */
  function makeRoom(needed: number): void {
    // At 700, something 100 high would pass the bottom at about 792 and gets a new page. Something
    // 800 high fits on no page, so it starts where it is and flows on.
    if (document.y + needed > bottom && needed < bottom - margin) document.addPage();
  }

  // The left edge is given each time, since text written in the value column leaves the cursor's x
  // over there.
  function write(text: string, font: 'regular' | 'bold', size: number, color: string, space: number): void {
    document.font(font).fontSize(size).fillColor(color).text(clean(text), margin, document.y);
    document.y += space;
  }

  function drawLine(): void {
    document
      .moveTo(margin, document.y)
      .lineTo(width - margin, document.y)
      .lineWidth(0.7)
      .strokeColor(line)
      .stroke();
    document.y += 7;
  }

  function writeAnswer({ label, text, pictures }: Illustrated): void {
    // The dash is for answers with neither text nor pictures. With pictures alone the value stays
    // empty and is not drawn.
    const value = clean(text || (pictures.length > 0 ? '' : '–'));
    // Has to come before the measuring, which goes by the current font and size.
    document.font('regular').fontSize(10);
    const labelHeight = document.heightOfString(clean(label), { width: labelWidth });
    const textHeight = value ? document.heightOfString(value, { width: valueWidth }) : 0;
    const [first] = pictures;
    // Keeps the text and its first picture together, or the label if that is taller. The 14 are
    // the 7 below the line and the 7 after the answer.
    makeRoom(Math.max(labelHeight, textHeight + (first ? scaleInto(first, pictureBox).height : 0)) + 14);
    drawLine();

    const top = document.y;
    const page = document.bufferedPageRange().count;
    document.fillColor(grey).text(clean(label), margin, top, { width: labelWidth });
    const labelBottom = document.y;
    // Back up beside the label, where the pictures begin if there is no text.
    document.y = top;
    if (value) document.fillColor(ink).text(value, valueLeft, top, { width: valueWidth });

    for (const [index, row] of toPictureRows(pictures).entries()) {
      const sizes = row.map((picture) => scaleInto(picture, pictureBox));
      const words = clean(row[0]?.words ?? '');
      const rowHeight = Math.max(...sizes.map((size) => size.height));
      if (index > 0) document.y += 6;
      // With the first of the words: longer ones go on overleaf.
      makeRoom(rowHeight + (words ? 2 * document.currentLineHeight() : 0));
      for (const [place, picture] of row.entries()) {
        const left = valueLeft + place * (pictureBox.width + 6);
        document.image(picture.content, left, document.y, sizes[place]);
      }
      document.y += rowHeight;
      if (words) document.fillColor(ink).text(words, valueLeft, document.y + 3, { width: valueWidth });
    }
    // A long label may reach further down than its value. If the answer has gone on to a new page,
    // labelBottom belongs to an earlier one and says nothing about this one.
    if (document.bufferedPageRange().count === page) document.y = Math.max(document.y, labelBottom);
    document.y += 7;
  }

  write(report.title, 'bold', 20, ink, 2);
  write(report.subtitle, 'regular', 10, grey, 18);
  for (const { title, note, answers } of parts) {
    if (title) {
      // Keeps a heading from standing alone at the foot of a page.
      makeRoom(90);
      document.y += 12;
      write(title, 'bold', 14, ink, 6);
    }
    if (note) write(note, 'regular', 10, grey, 6);
    for (const answer of answers) writeAnswer(answer);
  }

  const { count } = document.bufferedPageRange();
  for (let page = 0; page < count; page++) {
    document.switchToPage(page);
    // Below the margin, where a text would begin another page.
    document.page.margins.bottom = 0;
    const options = { width: width - 2 * margin, align: 'right' } as const;
    document
      .font('regular')
      .fontSize(9)
      .fillColor(grey)
      .text(`${page + 1} / ${count}`, margin, height - 32, options);
  }
  // Writes out the buffered pages and ends the stream. Without it the content would never be
  // complete.
  document.end();
  return content;
}
