import { parentPort, workerData } from 'node:worker_threads';
import { zipSync } from 'fflate';
import { toFilename } from './fileNames';
import { fillTemplate, findTags } from './fillTemplate';
import type { Job, JobName, Jobs } from './types';
import { writeDocx } from './writeDocx';
import { writePdf } from './writePdf';
import { writeTable, writeXlsx } from './writeXlsx';

const writers = { docx: writeDocx, pdf: writePdf, xlsx: writeXlsx };

/** Nothing here can draw the pages of a template, so a PDF always has the usual look. */
const writeReport = ({ report, format, templatePath: path }: Jobs['writeReport']['given']) =>
  path === undefined || format === 'pdf' ? writers[format](report) : fillTemplate(report, { format, path });

async function writeReports({ reports, ...written }: Jobs['writeReports']['given']): Promise<Uint8Array> {
  const files: Record<string, Uint8Array> = {};
  for (const report of reports) {
    let name = toFilename(report.title, written.format);
    for (let count = 2; name in files; count++) name = toFilename(`${report.title} (${count})`, written.format);
    files[name] = await writeReport({ ...written, report });
  }
  // They are packed already.
  return zipSync(files, { level: 0 });
}

const work: { [Name in JobName]: (given: Jobs[Name]['given']) => Promise<Jobs[Name]['made']> } = {
  writeReport,
  writeReports,
  writeTable,
  findTags,
};

const { name, given } = workerData as Job;
// What fails ends the thread, which its maker hears of.
void (work[name] as (given: unknown) => Promise<unknown>)(given).then((made) => parentPort?.postMessage(made));
