import type { IncomingMessage } from 'node:http';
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

/** The same in one piece. Every small request takes this way, where an iterator's steps would cost more than the rest. */
export async function readBody(request: IncomingMessage, maximumBytes: number): Promise<Buffer> {
  refuseAnnouncedSize(request, maximumBytes);
  return new Promise((resolve, reject) => {
    let parts: Buffer[] = [];
    let size = 0;
    request.on('data', (part: Buffer) => {
      size += part.length;
      if (size <= maximumBytes) parts.push(part);
      else {
        parts = [];
        reject(tooLarge(maximumBytes));
      }
    });
    request.on('end', () => resolve(Buffer.concat(parts)));
    request.on('error', reject);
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
