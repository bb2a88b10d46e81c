import type { Browser } from '@playwright/test';

/** Times are in milliseconds: the median of many tries, unless the measure's title says otherwise. */
export type Comparison = { ours: number; unit?: 'ms' | 'MB' } & (
  | {
      /** The least that anybody could wait for the same. Taken in turn with ours, so that a busy machine slows both. */
      bare: number;
      /** At most so many times the bare one. */
      goal: { times: number };
    }
  | { bare?: number; goal: { milliseconds: number } }
);

/**
 * A file of `bench/` exports `measures`: what a person waits for, and what it is compared with, as the title of each.
 * The titles are the table's rows: "A new message is drawn (bare: the SDK's listener hears of it)".
 *
 * `npm run bench` runs them all, `npm run bench conversation` those of one file. Without building the app before:
 * `npx tsx bench/support/run.ts conversation`.
 */
export type Measures = Readonly<Record<string, (browser: Browser) => Promise<Comparison>>>;
