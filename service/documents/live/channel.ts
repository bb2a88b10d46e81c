import { randomUUID } from 'node:crypto';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { pipeline, type Writable } from 'node:stream';
import { constants, createGzip } from 'node:zlib';

/**
 * The way back to one client. Numbered messages go out on the response that the client holds open at the moment. Each is
 * kept until the client has named its number, and goes out again on the next response if it was lost on the way.
 */
export interface Channel {
  readonly id: string;
  /** A response is there to write to. */
  readonly isOpen: boolean;
  /** So much is under way that the client should catch up before it is told more. */
  readonly isCongested: boolean;
  /** Since when the client has held no response open; nothing while it does. */
  readonly silentSince: number | undefined;
  /** Tells the client, when it has sent something, whether it can hear and how much there is yet to hear. */
  readonly state: readonly [isOpen: 0 | 1, lastNumber: number, pendingSize: number];
  send(messages: readonly unknown[]): void;
  /** The client has all messages up to this number. */
  acknowledge(number: number): void;
  /** Goes on over a new response. Unless it streams, it ends with the first messages. */
  attach(response: ServerResponse, isStreaming: boolean): void;
  close(): void;
}

/** Says only that the way is open. */
export const noop = 'noop';

/** A part of a response: its length in UTF-16 units, then a JSON text. */
export const frame = (content: unknown): string => frameText(JSON.stringify(content));
const frameText = (text: string) => `${text.length}\n${text}`;

/** In characters. A response that has carried more is ended, since with the next one the client says what arrived. */
const maximumPending = 500_000;

/** Each open stream keeps its own memory for this: a third of the usual, for lists that are hardly longer. */
const compression = { flush: constants.Z_SYNC_FLUSH, windowBits: 14, memLevel: 5 };

const acceptsGzip = ({ headers }: IncomingMessage) => /\bgzip\b/.test(String(headers['accept-encoding']));

/**
 * Documents of a list say nearly the same, and shrink to a thirtieth: on a slow network that's seconds instead of minutes.
 * What is written leaves at once.
 */
function bodyOf(response: ServerResponse): Writable {
  if (!acceptsGzip(response.req)) return response;
  response.setHeader('content-encoding', 'gzip');
  const body = createGzip(compression);
  // The client may leave at any time. What it lacks is kept for its next response.
  pipeline(body, response, () => {});
  return body;
}

export function createChannel(): Channel {
  let open: { readonly body: Writable; readonly isStreaming: boolean } | undefined;
  let responsesUnderWay = 0;
  let silentSince = Date.now();
  let acknowledged = 0;
  let sent = 0;
  /** The messages after `acknowledged`, in order. */
  const pending: string[] = [];
  let pendingSize = 0;

  const lastNumber = () => acknowledged + pending.length;
  const isCongested = () => pendingSize > maximumPending;

  function close() {
    open?.body.end();
    open = undefined;
  }

  function flush() {
    if (!open || sent === lastNumber()) return;
    open.body.write(frameText(`[${pending.slice(sent - acknowledged).join(',')}]`));
    sent = lastNumber();
    if (!open.isStreaming || isCongested()) close();
  }

  function send(messages: readonly unknown[]) {
    for (const message of messages) {
      const text = `[${lastNumber() + 1},${JSON.stringify([message])}]`;
      pending.push(text);
      pendingSize += text.length;
    }
    flush();
  }

  return {
    id: randomUUID(),
    get isOpen() {
      return open !== undefined;
    },
    get isCongested() {
      return isCongested();
    },
    get silentSince() {
      return responsesUnderWay > 0 ? undefined : silentSince;
    },
    get state() {
      return [open ? 1 : 0, lastNumber(), pendingSize] as const;
    },
    send,
    close,

    acknowledge(number) {
      const arrived = pending.splice(0, Math.max(0, number - acknowledged));
      for (const text of arrived) pendingSize -= text.length;
      acknowledged += arrived.length;
      sent = Math.max(sent, acknowledged);
    },

    attach(response, isStreaming) {
      close();
      const body = bodyOf(response);
      open = { body, isStreaming };
      sent = acknowledged;
      responsesUnderWay++;
      response.on('close', () => {
        responsesUnderWay--;
        silentSince = Date.now();
        if (open?.body === body) open = undefined;
      });
      response.flushHeaders();
      // The client takes a stream that says nothing at first for one that is held back, and gives up streaming.
      if (isStreaming && pending.length === 0) send([noop]);
      else flush();
    },
  };
}
