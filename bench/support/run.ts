/*
 * Runs the benchmarks from the command line and prints a table of each result beside its bare
 * counterpart and its goal. It imports the files of `bench/` that the arguments name, or all of
 * them without arguments, and runs their measures one after another. A measure that throws is
 * listed below the table, and the others still run.
 */
import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import { chromium } from '@playwright/test';
import type { Comparison, Measures } from '../types';

const folder = join(__dirname, '..');

/**
 * Three digits are kept whatever the size: 12.345 becomes 12.3, and 1234.5 becomes 1,230.
 */
const { format: formatNumber } = new Intl.NumberFormat('en', { maximumSignificantDigits: 3 });
const formatTimes = (times: number) => `${times.toFixed(2)} times`;

function describe({ ours, bare, unit = 'ms', goal }: Comparison): string[] {
  const format = (value: number) => `${formatNumber(value)} ${unit}`;
  const ratio = bare === undefined ? Number.NaN : ours / bare;
  // The goal is held against the unrounded ratio. Against a goal of 1.3, 120 ms to 100 ms is met,
  // while a ratio of 1.304 is missed although it prints as "1.30 times".
  const [goalText, isMet] =
    'times' in goal
      ? [formatTimes(goal.times), ratio <= goal.times]
      : [format(goal.milliseconds), ours <= goal.milliseconds];
  return [
    format(ours),
    bare === undefined ? '' : format(bare),
    bare === undefined ? '' : formatTimes(ratio),
    goalText,
    isMet ? 'met' : 'MISSED',
  ];
}

function printTable(rows: readonly (readonly string[])[]): void {
  // Each column is as wide as its longest cell. Titles are padded on the right, the other columns
  // on the left so that their figures line up.
  const widths = rows[0]?.map((_, column) => Math.max(...rows.map((row) => row[column]?.length ?? 0))) ?? [];
  for (const row of rows) {
    const cells = row.map((cell, column) => cell[column === 0 ? 'padEnd' : 'padStart'](widths[column] ?? 0));
    console.log(cells.join('  '));
  }
}

async function main(wanted: readonly string[]): Promise<void> {
  // Only names like `signIn.ts` match, which gives `signIn`. Folders such as `support` drop out.
  const names = (await readdir(folder)).flatMap((file) => /^(\w+)\.ts$/.exec(file)?.[1] ?? []);
  const rows = [['', 'ours', 'bare', 'ratio', 'goal', '']];
  const failures: string[] = [];
  for (const name of names) {
    if (wanted.length > 0 && !wanted.includes(name)) continue;
    // A file without `measures`, such as `types.ts`, counts as having none.
    const { measures = {} } = (await import(join(folder, `${name}.ts`))) as { measures?: Measures };
    for (const [title, measure] of Object.entries(measures)) {
      console.log(`Measuring: ${title}`);
      // Each in a browser of its own, so that none finds what an earlier one left behind.
      const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
      try {
        const row = describe(await measure(browser));
        console.log(`  ${row.join('  ')}`);
        rows.push([title, ...row]);
      } catch (error) {
        failures.push(`${title}: ${error}`);
      }
      await browser.close();
    }
  }
  console.log();
  printTable(rows);
  for (const failure of failures) console.log(`Not measured: ${failure}`);
}

// Whatever a measure that failed left running ends with this process.
main(process.argv.slice(2)).then(
  () => process.exit(),
  (error) => {
    console.error(error);
    process.exit(1);
  },
);
