import { readFile } from 'node:fs/promises';
import { PatchType, patchDetector, patchDocument } from 'docx';
import { strFromU8, strToU8, unzipSync, zipSync } from 'fflate';
import type { RawReportFormat } from 'shared/core/backend/raw';
import { illustrate, nameFile } from './pictures';
import type { Answer, Report } from './types';
import { toPictureRuns, toTextRuns } from './writeDocx';

/** Such as {{notes}}: a field's name in reports, wherever a value shall stand. */
const tag = /\{\{\s*([^{}]+?)\s*\}\}/g;

/** Unpacked. A small file may hold any amount of it. */
const mostBytes = 200_000_000;

async function readPackage(path: string) {
  const data = await readFile(path);
  let bytes = 0;
  const sizes = unzipSync(data, {
    filter({ originalSize }) {
      bytes += originalSize;
      return false;
    },
  });
  if (bytes > mostBytes || Object.keys(sizes).length > 0) throw new Error('The template is too large');
  return data;
}

const entities = { '&amp;': '&', '&lt;': '<', '&gt;': '>', '&quot;': '"', '&apos;': "'" } as const;
const decode = (text: string) =>
  text.replace(/&(amp|lt|gt|quot|apos);/g, (name) => entities[name as keyof typeof entities]);
const encode = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;');

/** A cell's text. Where a part of it looks different, it lies in pieces, and so may a tag. */
const textOf = (item: string) =>
  decode([...item.matchAll(/<t(?: [^>]*)?>([^<]*)<\/t>/g)].map(([, text]) => text).join(''));

const stringItems = /<(si|is)>(.*?)<\/\1>/gs;
const sheets = /^xl\/(sharedStrings|worksheets\/[^/]+)\.xml$/;

function fillXlsx(data: Uint8Array, fields: ReadonlyMap<string, Answer>): Uint8Array {
  const entries = unzipSync(data);
  const write = (_: string, name: string) => {
    const field = fields.get(name);
    return field ? [field.text, ...field.files.map(nameFile)].filter(Boolean).join('\n') : '';
  };
  const shared = entries['xl/sharedStrings.xml'];
  const items = shared ? [...strFromU8(shared).matchAll(stringItems)].map(([, , item = '']) => textOf(item)) : [];
  /** A cell with nothing but the tag of a number holds the number: the template may calculate with it. */
  const toNumber = (cell: string, attributes: string, index: string) => {
    const [, name = ''] = /^\{\{\s*([^{}]+?)\s*\}\}$/.exec(items[Number(index)] ?? '') ?? [];
    const value = fields.get(name)?.value;
    return typeof value === 'number' ? `<c${attributes.replace(/ t="s"/, '')}><v>${value}</v></c>` : cell;
  };
  const fillItem = (item: string, kind: string, inner: string) => {
    const text = textOf(inner);
    const filled = text.replace(tag, write);
    return filled === text ? item : `<${kind}><t xml:space="preserve">${encode(filled)}</t></${kind}>`;
  };
  for (const [name, content] of Object.entries(entries)) {
    if (!sheets.test(name)) continue;
    const xml = strFromU8(content)
      .replace(/<c([^>]* t="s"[^>]*)><v>(\d+)<\/v><\/c>/g, toNumber)
      .replace(stringItems, fillItem);
    entries[name] = strToU8(xml);
  }
  const workbook = entries['xl/workbook.xml'];
  if (workbook) {
    // What formulas gave is stored beside them, for the values that stood there before.
    const xml = strFromU8(workbook).replace(/<calcPr(?: fullCalcOnLoad="\w+")?/, '<calcPr fullCalcOnLoad="1"');
    entries['xl/workbook.xml'] = strToU8(xml);
  }
  return zipSync(entries);
}

async function fillDocx(data: Uint8Array, fields: ReadonlyMap<string, Answer>): Promise<Uint8Array> {
  const patches: Record<string, { type: typeof PatchType.PARAGRAPH; children: ReturnType<typeof toPictureRuns> }> = {};
  for (const name of await patchDetector({ data, trimPlaceholders: true })) {
    const field = fields.get(name);
    const { text = '', pictures = [] } = field ? await illustrate(field) : {};
    patches[name] = { type: PatchType.PARAGRAPH, children: [...toTextRuns(text), ...toPictureRuns(pictures)] };
  }
  return patchDocument({ outputType: 'uint8array', data, patches, trimPlaceholders: true });
}

type Template = { format: RawReportFormat; path: string };

/** Puts the record's values where the template has their tags. A tag that names no field leaves nothing behind. */
export async function fillTemplate(report: Report, { format, path }: Template): Promise<Uint8Array> {
  const data = await readPackage(path);
  const fields = new Map(report.fields.map((field) => [field.reportKey, field]));
  return format === 'docx' ? fillDocx(data, fields) : fillXlsx(data, fields);
}

/** Nothing for a file that is no such document. */
export async function findTags({ format, path }: Template): Promise<readonly string[] | undefined> {
  try {
    const data = await readPackage(path);
    const entries = unzipSync(data, { filter: ({ name }) => sheets.test(name) || name === 'word/document.xml' });
    if (format === 'docx') {
      return entries['word/document.xml'] && (await patchDetector({ data, trimPlaceholders: true }));
    }
    const texts = Object.entries(entries).flatMap(([name, content]) =>
      sheets.test(name) ? [...strFromU8(content).matchAll(stringItems)].map(([, , item = '']) => textOf(item)) : [],
    );
    const isWorkbook = Object.keys(entries).some((name) => name.startsWith('xl/worksheets/'));
    return isWorkbook ? texts.flatMap((text) => [...text.matchAll(tag)].map(([, name = '']) => name)) : undefined;
  } catch {
    return undefined;
  }
}
