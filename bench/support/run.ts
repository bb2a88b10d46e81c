import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import { chromium } from '@playwright/test';
import type { Comparison, Measures } from '../types';

const folder = join(__dirname, '..');

const format = (milliseconds: number) => `${milliseconds.toPrecision(3)} ms`;

function describe({ ours, bare, goal }: Comparison): string[] {
  const times = ours / bare;
  const [goalText, isMet] =
    'times' in goal
      ? [`${goal.times} times`, times <= goal.times]
      : [format(goal.milliseconds), ours <= goal.milliseconds];
  return [format(ours), format(bare), `${times.toFixed(2)} times`, goalText, isMet ? 'met' : 'MISSED'];
}

function printTable(rows: readonly (readonly string[])[]): void {
  const widths = rows[0]?.map((_, column) => Math.max(...rows.map((row) => row[column]?.length ?? 0))) ?? [];
  for (const row of rows)
    console.log(
      row
        .map((cell, column) => cell.padEnd(widths[column] ?? 0))
        .join('  ')
        .trimEnd(),
    );
}

async function main(wanted: readonly string[]): Promise<void> {
  const names = (await readdir(folder)).flatMap((file) => /^(\w+)\.ts$/.exec(file)?.[1] ?? []);
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
  const rows = [['what', 'ours', 'bare', 'ratio', 'goal', '']];
  for (const name of names) {
    if (wanted.length > 0 && !wanted.includes(name)) continue;
    const { measures = {} } = (await import(join(folder, `${name}.ts`))) as { measures?: Measures };
    for (const [title, measure] of Object.entries(measures)) {
      console.log(`Measuring: ${title}`);
      rows.push([title, ...(await measure(browser).then(describe, (error) => [`failed: ${error}`]))]);
    }
  }
  await browser.close();
  console.log();
  printTable(rows);
}

void main(process.argv.slice(2));
