import type { Stats } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { basename, extname, join, resolve, sep } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import { contentTypeOf } from './contentTypes';
import { decodePath } from './decodePath';
import { notFound, Refusal } from './refusal';
import { entityTag, findFile, sendFile } from './sendFile';
import type { Area, Exchange } from './types';

/** Beyond this quality a bundle takes seconds to compress and shrinks by a few per cent. */
const brotliQuality = 9;
const compressors = {
  br: (content: Buffer) =>
    promisify(brotliCompress)(content, { params: { [constants.BROTLI_PARAM_QUALITY]: brotliQuality } }),
  gzip: promisify<Buffer, Buffer>(gzip),
};
type Encoding = keyof typeof compressors;

const isCompressible = (contentType: string) => /^text\/|json|wasm|xml|font\/(otf|ttf)/.test(contentType);

/** The bundler writes a file's hash into its name, so that such a name never means two contents. */
const isHashed = (file: string) => /[.-][0-9a-f]{20,}\./.test(basename(file));

const acceptedEncoding = (header: string | string[] | undefined): Encoding | undefined => {
  const accepted = String(header ?? '').split(/\s*,\s*/);
  return accepted.includes('br') ? 'br' : accepted.includes('gzip') ? 'gzip' : undefined;
};

/** The built web app. A path without an extension is one of the app's own links, which the app itself resolves. */
export function createAppFiles(folder: string): Area {
  const root = resolve(folder);
  const compressed = new Map<string, { tag: string; body: Promise<Buffer> }>();

  /** Done once for each version of a file; who asks meanwhile waits for the same work. */
  function compress(file: string, stats: Stats, encoding: Encoding) {
    const key = `${encoding}:${file}`;
    const tag = entityTag(stats).replace(/"$/, `-${encoding}"`);
    const known = compressed.get(key);
    if (known?.tag === tag) return known;
    const entry = { tag, body: readFile(file).then(compressors[encoding]) };
    entry.body.catch(() => compressed.delete(key));
    compressed.set(key, entry);
    return entry;
  }

  async function send(exchange: Exchange, file: string): Promise<boolean> {
    const { request, response } = exchange;
    const contentType = contentTypeOf(file);
    const headers = {
      'content-type': contentType,
      'cache-control': isHashed(file) ? 'public, max-age=31536000, immutable' : 'no-cache',
      vary: 'accept-encoding, origin',
    };
    const encoding = isCompressible(contentType) ? acceptedEncoding(request.headers['accept-encoding']) : undefined;
    if (!encoding) return sendFile(exchange, file, headers);
    const stats = await findFile(file);
    if (!stats) return false;
    const { tag, body } = compress(file, stats, encoding);
    const common = { ...headers, etag: tag, 'content-encoding': encoding };
    if (request.headers['if-none-match'] === tag) {
      response.writeHead(304, common).end();
      return true;
    }
    const content = await body;
    response.writeHead(200, { ...common, 'content-length': content.length });
    response.end(request.method === 'HEAD' ? undefined : content);
    return true;
  }

  return {
    path: '/',
    async handle(exchange) {
      const { request, url } = exchange;
      if (request.method !== 'GET' && request.method !== 'HEAD') throw new Refusal(405, 'MethodNotAllowed');
      const path = decodePath(url.pathname);
      const file = join(root, path);
      if (!`${file}${sep}`.startsWith(`${root}${sep}`)) throw notFound('Page');
      if (path !== '/' && (await send(exchange, file))) return;
      if (extname(path) || !(await send(exchange, join(root, 'index.html')))) throw notFound('Page');
    },
  };
}
