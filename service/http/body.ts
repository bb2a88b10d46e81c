import type { IncomingMessage } from 'node:http';
import { most } from '../limits/figures';
import { createHoldings } from '../limits/holdings';
import { callerOf } from './caller';
import { Refusal } from './refusal';

const tooLarge = (maximumBytes: number) =>
  new Refusal(413, 'PayloadTooLarge', 'The body is too large', { maximumBytes });

function refuseAnnouncedSize({ headers }: IncomingMessage, maximumBytes: number): void {
  if (Number(headers['content-length']) > maximumBytes) throw tooLarge(maximumBytes);
}

/**
 * The body's parts as they arrive. What is too long is refused as soon as that is known, and let pass by unread, so
 * that the connection can take the next request.
 */
export async function* streamBody(request: IncomingMessage, maximumBytes: number): AsyncGenerator<Buffer> {
  refuseAnnouncedSize(request, maximumBytes);
  let size = 0;
  try {
    for await (const part of request.iterator({ destroyOnReturn: false })) {
      size += part.length;
      if (size > maximumBytes) throw tooLarge(maximumBytes);
      yield part;
    }
  } finally {
    request.resume();
  }
}

/** The bytes that lie here until their requests are whole. */
const addIncoming = createHoldings();

/** The same in one piece. Every small request takes this way, where an iterator's steps would cost more than the rest. */
export async function readBody(request: IncomingMessage, maximumBytes: number): Promise<Buffer> {
  refuseAnnouncedSize(request, maximumBytes);
  const caller = callerOf(request);
  return new Promise((resolve, reject) => {
    let parts: Buffer[] | undefined = [];
    let size = 0;
    const letGo = () => {
      if (parts) addIncoming(caller, -size);
      parts = undefined;
    };
    const refuse = (error: Error) => {
      letGo();
      reject(error);
    };
    request.on('data', (part: Buffer) => {
      if (!parts) return;
      parts.push(part);
      size += part.length;
      const total = addIncoming(caller, part.length);
      if (size > maximumBytes) refuse(tooLarge(maximumBytes));
      else if (total > most.incoming) refuse(new Refusal(503, 'TooMuchAtOnce'));
    });
    request.on('end', () => {
      resolve(Buffer.concat(parts ?? []));
      letGo();
    });
    request.on('error', refuse);
  });
}

export async function readJson(request: IncomingMessage, maximumBytes: number): Promise<unknown> {
  return parseJson((await readBody(request, maximumBytes)).toString());
}

export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    throw new Refusal(400, 'MalformedBody', 'The body is not valid JSON');
  }
}
