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
 * Troubles of this machine, such as a full disk or one that can't be written to, which end once somebody has looked after
 * it. Phones take any other failure for final, and drop what was written without network.
 */
const passingTroubles =
  /^(ENOSPC|EDQUOT|EIO|EROFS|EACCES|EMFILE|ENFILE|ENOMEM|SQLITE_(FULL|IOERR|READONLY|NOMEM|CANTOPEN)\w*)$/;

const isPassing = (error: unknown) => passingTroubles.test(String((error as { code?: unknown } | undefined)?.code));

/** Tells the caller what it may know: a refusal in full, of any other error only that there was one. */
export function sendError(response: ServerResponse, error: unknown): void {
  const refusal = error instanceof Refusal ? error : new Refusal(isPassing(error) ? 503 : 500, 'Internal');
  const { status, code, message, details } = refusal;
  sendJson(response, status, { error: { message, details: { ...details, code } } });
}
