import type { IncomingMessage } from 'node:http';
import { parseJson, readBody, readJson } from '../../http/body';
import { Refusal } from '../../http/refusal';
import type { UploadedPart } from '../types';

const maximumJsonBytes = 10_000_000;
const maximumFormBytes = 60_000_000;
/** Enough for an address or for the key of an invitation. */
const maximumStrangersBytes = 10_000;
const longestFilename = 255;
/** A part takes far longer to read than its bytes. */
const maximumParts = 100;

type Call = { payload: unknown; parts: readonly UploadedPart[] };

const malformed = (message: string) => new Refusal(400, 'MalformedBody', message);

/** {"data": payload}, or a form whose text part "data" is the payload itself, beside its files. */
export async function readCall(request: IncomingMessage, { isStranger }: { isStranger: boolean }): Promise<Call> {
  const contentType = request.headers['content-type'] ?? '';
  if (!isStranger && /^multipart\/form-data\b/i.test(contentType)) {
    return readForm(await readBody(request, maximumFormBytes), contentType);
  }
  const body = await readJson(request, isStranger ? maximumStrangersBytes : maximumJsonBytes);
  if (typeof body !== 'object' || body === null || !('data' in body)) throw malformed('The body has no "data"');
  return { payload: body.data, parts: [] };
}

async function readForm(body: Buffer, contentType: string): Promise<Call> {
  let payload: unknown;
  const parts: UploadedPart[] = [];
  for (const [name, part] of await parseForm(body, contentType)) {
    if (typeof part !== 'string') {
      if (name.length > longestFilename) throw malformed('The name of a file is too long');
      // A part is named after its file. The name beside it isn't taken: phones send that one percent-encoded.
      parts.push({ filename: name, contentType: part.type, content: Buffer.from(await part.arrayBuffer()) });
    } else if (name === 'data') {
      payload = parseJson(part);
    }
  }
  if (payload === undefined) throw malformed('The form has no text part "data"');
  return { payload, parts };
}

/** React Native's global types, which hold for the whole project, hide that a form can be read. */
type ReadableForm = Iterable<readonly [name: string, part: string | Blob]>;

function hasTooManyParts(body: Buffer, contentType: string): boolean {
  const [, boundary = ''] = /boundary="?([^";]+)/i.exec(contentType) ?? [];
  let end = 0;
  for (let parts = 0; parts <= maximumParts; parts++) {
    end = body.indexOf(`--${boundary}`, end) + 1;
    if (end === 0) return false;
  }
  return true;
}

async function parseForm(body: Buffer, contentType: string): Promise<ReadableForm> {
  if (hasTooManyParts(body, contentType)) throw malformed('The form has too many parts');
  const response = new Response(body as BodyInit, { headers: { 'content-type': contentType } });
  try {
    return (await response.formData()) as unknown as ReadableForm;
  } catch {
    throw malformed('The body is not a valid form');
  }
}
