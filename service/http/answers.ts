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

/** Tells the caller what it may know: a refusal in full, of any other error only that there was one. */
export function sendError(response: ServerResponse, error: unknown): void {
  const { status, code, message, details } = error instanceof Refusal ? error : new Refusal(500, 'Internal');
  sendJson(response, status, { error: { message, details: { ...details, code } } });
}
