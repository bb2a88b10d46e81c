import type { ServerResponse } from 'node:http';
import { most } from '../limits/figures';
import { createHoldings } from '../limits/holdings';
import { callerOf } from './caller';
import { Refusal } from './refusal';

const KEEP_ALIVE_MILLISECONDS = 20_000;

export type Stream = {
  write(value: unknown): void;
  /** Whether it may. If not, it ends. */
  goOn(): boolean;
};

const addStreams = createHoldings();

/**
 * An answer without an end: one JSON value a line, and blank lines in between that show both sides whether the other is
 * still there. It ends when `mayContinue` says so at one of those, or when `goOn` asks.
 */
export function openStream(response: ServerResponse, mayContinue: () => boolean = () => true): Stream {
  const caller = callerOf(response.req);
  response.on('close', () => addStreams(caller, -1));
  if (addStreams(caller, 1) > most.streams) throw new Refusal(503, 'TooManyStreams');
  response.writeHead(200, {
    'content-type': 'application/x-ndjson; charset=utf-8',
    'cache-control': 'no-store',
    // A proxy would gather what leaves bit by bit, and pass on nothing for hours.
    'x-accel-buffering': 'no',
  });
  response.write('\n');
  function goOn(): boolean {
    const isAllowed = mayContinue();
    if (!isAllowed) response.end();
    return isAllowed;
  }
  const timer = setInterval(() => {
    if (goOn()) response.write('\n');
  }, KEEP_ALIVE_MILLISECONDS);
  response.on('close', () => clearInterval(timer));
  return {
    goOn,
    write(value) {
      // Whoever has stopped reading comes back for the rest.
      if (response.writableLength > most.unreadStream) response.destroy();
      else response.write(`${JSON.stringify(value)}\n`);
    },
  };
}
