/*
 * Checks with turns of 20 ms, longer than a slice of `createRounds`, that a name with much to do
 * neither holds up the other name nor keeps the event loop waiting.
 */
import { setImmediate } from 'node:timers/promises';
import { createRounds } from './rounds';

const keepBusy = (ms: number) => {
  for (const end = performance.now() + ms; performance.now() < end; );
};

test('whoever asks for much takes turns with the others, and with the rest of the process', async () => {
  const served: string[] = [];
  const left = new Map([
    ['greedy', 4],
    ['modest', 1],
  ]);
  const follow = createRounds((name: string) => {
    served.push(name);
    keepBusy(20);
    const more = (left.get(name) ?? 0) - 1;
    left.set(name, more);
    // Called from within a turn, this only puts the name last in line.
    if (more > 0) follow([name]);
  });
  follow(left.keys());
  await setImmediate();
  served.push('another request');
  // Six are four turns, one turn and the other request.
  while (served.length < 6) await setImmediate();
  expect(served.slice(0, 2)).toEqual(['greedy', 'modest']);
  expect(served.indexOf('another request')).toBeLessThan(4);
  expect(served.filter((name) => name === 'greedy')).toHaveLength(4);
});
