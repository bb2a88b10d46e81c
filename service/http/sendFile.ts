import { createReadStream, type Stats } from 'node:fs';
import { stat } from 'node:fs/promises';
import type { OutgoingHttpHeaders } from 'node:http';
import { pipeline } from 'node:stream/promises';
import type { Exchange } from './types';

type Range = { start: number; end: number };

/** Several ranges at once, and what is no range at all, are answered with the whole file, as the protocol allows. */
function parseRange(header: string | undefined, size: number): Range | 'whole' | 'unsatisfiable' {
  const [, first, last] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? [];
  if (!first && !last) return 'whole';
  if (first && last && Number(last) < Number(first)) return 'whole';
  const start = first ? Number(first) : Math.max(0, size - Number(last));
  const end = first && last ? Math.min(Number(last), size - 1) : size - 1;
  return start <= end ? { start, end } : 'unsatisfiable';
}

/** A name that no file can have is as absent as any other. */
const absenceCodes = new Set(['ENOENT', 'ENOTDIR', 'ENAMETOOLONG', 'ERR_INVALID_ARG_VALUE']);

export async function findFile(path: string): Promise<Stats | undefined> {
  try {
    const stats = await stat(path);
    return stats.isFile() ? stats : undefined;
  } catch (error) {
    if (absenceCodes.has((error as NodeJS.ErrnoException).code ?? '')) return undefined;
    throw error;
  }
}

export const entityTag = ({ size, mtimeMs }: Stats): string =>
  `"${size.toString(36)}-${Math.round(mtimeMs).toString(36)}"`;

/** Answers GET and HEAD with a file of the disk, byte ranges and revalidation included; false when there is none. */
export async function sendFile(
  { request, response }: Exchange,
  path: string,
  headers: OutgoingHttpHeaders,
): Promise<boolean> {
  const stats = await findFile(path);
  if (!stats) return false;
  const { size } = stats;
  const tag = entityTag(stats);
  const common = { ...headers, etag: tag, 'accept-ranges': 'bytes' };
  if (request.headers['if-none-match'] === tag) {
    response.writeHead(304, common).end();
    return true;
  }
  // Parts of two versions must never be put together.
  const range = (request.headers['if-range'] ?? tag) === tag ? parseRange(request.headers.range, size) : 'whole';
  if (range === 'unsatisfiable') {
    response.writeHead(416, { ...common, 'content-range': `bytes */${size}` }).end();
    return true;
  }
  const { start, end } = range === 'whole' ? { start: 0, end: size - 1 } : range;
  response.writeHead(range === 'whole' ? 200 : 206, {
    ...common,
    'content-length': end - start + 1,
    ...(range !== 'whole' && { 'content-range': `bytes ${start}-${end}/${size}` }),
  });
  if (request.method === 'HEAD' || end < start) response.end();
  else await pipeline(createReadStream(path, { start, end }), response);
  return true;
}
