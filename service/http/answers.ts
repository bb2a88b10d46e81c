import type { ServerResponse } from 'node:http';
import { Refusal } from './refusal';

export function sendJsonText(response: ServerResponse, status: number, text: string): void {
  response
    .writeHead(status, {
      'content-type': 'application/json; charset=utf-8',
      'content-length': Buffer.byteLength(text),
      'cache-control': 'no-store',
    })
    .end(text);
}

export const sendJson = (response: ServerResponse, status: number, value: unknown): void =>
  sendJsonText(response, status, JSON.stringify(value));

/**
 * Troubles of this machine, which end once somebody has looked after it. Phones take any other failure for final, and drop
 * what was written without network.
 */
const fullDisk = /^(ENOSPC|EDQUOT|SQLITE_FULL)$/;
const otherTroubles = /^(EIO|EROFS|EACCES|EMFILE|ENFILE|ENOMEM|SQLITE_(IOERR|READONLY|NOMEM|CANTOPEN)\w*)$/;

function toRefusal(error: unknown): Refusal {
  if (error instanceof Refusal) return error;
  const code = String((error as { code?: unknown } | undefined)?.code);
  if (fullDisk.test(code)) return new Refusal(507, 'DiskFull');
  return new Refusal(otherTroubles.test(code) ? 503 : 500, 'Internal');
}

/** Tells the caller what it may know: a refusal in full, of any other error only that there was one. */
export function sendError(response: ServerResponse, error: unknown): void {
  const { status, code, message, details } = toRefusal(error);
  sendJson(response, status, { error: { message, details: { ...details, code } } });
}
