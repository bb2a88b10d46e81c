/*
 * Runs pairs of tasks from the `entities` set in the browser and adds a goal to what
 * `compareTasks` returns: a factor where records or messages are converted, plain milliseconds for
 * the selector whose messages have not changed.
 */
import type { Browser } from '@playwright/test';
import { compareTasks } from './support/compareTasks';
import type { Measures } from './types';

const compare = (browser: Browser, oursTask: string, bareTask: string) =>
  compareTasks(browser, 'entities', oursTask, bareTask);

/**
 * The goal comes after the spread, so it would replace one already in the result.
 */
export const measures: Measures = {
  '10,000 records of 50 columns become entities (bare: a copy of the documents)': async (browser) => ({
    ...(await compare(browser, 'convertRecords', 'copyRecords')),
    goal: { times: 5 },
  }),
  '10,000 messages become entities (bare: a copy of the documents)': async (browser) => ({
    ...(await compare(browser, 'convertMessages', 'copyMessages')),
    goal: { times: 5 },
  }),
  // A screen asks hundreds of selectors at every change of the state.
  'A selector over 10,000 messages that have not changed (bare: over ones that have)': async (browser) => ({
    ...(await compare(browser, 'selectUnchanged', 'selectChanged')),
    goal: { milliseconds: 0.01 },
  }),
};
