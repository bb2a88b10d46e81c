import sharp from 'sharp';
import { copyPicture, readPictureType } from '../images/copyPicture';
import type { Answer, Report, ReportFile } from './types';

export type Picture = { content: Buffer; width: number; height: number; words?: string };
export type Illustrated = Answer & { pictures: readonly Picture[] };

/** Sharp on paper, and small enough for a mail. */
const size = { width: 1000, height: 1000, fit: 'inside' } as const;

/** In texts, which have no place for the file itself. */
export const nameFile = ({ name, words }: ReportFile): string => (words ? `${name}: ${words}` : name);

async function loadPicture({ path, words }: ReportFile): Promise<Picture | undefined> {
  try {
    if (!path || !(await readPictureType(path))) return undefined;
    const { content } = await copyPicture(path, { size, format: 'jpeg', quality: 80 });
    const { width, height } = await sharp(content).metadata();
    return { content, width, height, words };
  } catch {
    return undefined;
  }
}

/** Loads an answer's pictures. Any other file, and a picture that can't be read, is named in the text. */
export async function illustrate(answer: Answer): Promise<Illustrated> {
  const pictures: Picture[] = [];
  const names: string[] = [];
  // One after the other: a record may have hundreds.
  for (const file of answer.files) {
    const picture = await loadPicture(file);
    if (picture) pictures.push(picture);
    else names.push(nameFile(file));
  }
  return { ...answer, text: [answer.text, ...names].filter(Boolean).join('\n'), pictures };
}

export const illustrateAll = async (answers: readonly Answer[]): Promise<Illustrated[]> => {
  const illustrated: Illustrated[] = [];
  for (const answer of answers) illustrated.push(await illustrate(answer));
  return illustrated;
};

export const illustrateParts = async ({ parts }: Report) => {
  const illustrated: { title: string; note?: string; answers: Illustrated[] }[] = [];
  for (const part of parts) illustrated.push({ ...part, answers: await illustrateAll(part.answers) });
  return illustrated;
};

/** Two side by side, but for those with words below them: each of these stands alone. */
export function toPictureRows(pictures: readonly Picture[]): Picture[][] {
  const rows: Picture[][] = [];
  for (const picture of pictures) {
    const [first, second] = rows.at(-1) ?? [];
    if (first && !second && !first.words && !picture.words) rows.at(-1)?.push(picture);
    else rows.push([picture]);
  }
  return rows;
}

/** The measures of a picture that fits into a box, in whatever unit the box has. */
export function scaleInto({ width, height }: Picture, box: { width: number; height: number }) {
  const scale = Math.min(box.width / width, box.height / height);
  return { width: Math.round(width * scale), height: Math.round(height * scale) };
}
