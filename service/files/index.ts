/*
 * Keeps file contents on the disk and serves them over HTTP by signed addresses. `createFileStore`
 * joins its helpers around one shared function, `localPath`, and returns both the methods for the
 * server's own code and the areas that answer requests. A PUT is checked for signature and expiry,
 * may be gathered from pieces, and then streams through a digest into a temporary file, which is
 * renamed in the transaction that records the upload. A GET or HEAD needs only its signature.
 * `write` shares the temporary file and the rename, but not the record.
 */
import { createHash, randomUUID } from 'node:crypto';
import { createReadStream, existsSync, linkSync, mkdirSync, rmSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { Readable } from 'node:stream';
import type { Database } from '../database';
import { sendJson } from '../http/answers';
import { streamBody } from '../http/body';
import { contentTypeOf } from '../http/contentTypes';
import { decodePath } from '../http/decodePath';
import { forbidden, notFound, Refusal } from '../http/refusal';
import { sendFile } from '../http/sendFile';
import type { Area, Exchange } from '../http/types';
import { createArchives } from './archives';
import { encodeForHeader, toSegment } from './names';
import { createPieces } from './pieces';
import { createRemovals } from './removals';
import { createSigner, loadSecret } from './signatures';
import type { FileStore } from './types';
import { createUploads } from './uploads';
import { writeWhole } from './writeWhole';

type Options = {
  folder: string;
  database: Database;
  publicUrl: string;
  secret?: Uint8Array;
  /**
   * Holds for a body that is sent and for the total of its pieces, not for `write`.
   */
  maximumBytes?: number;
  uploadLifetimeMs?: number;
};

const areaPath = '/storage/';

/** What a browser may show. Anything else, pages and drawings with scripts above all, it is told to save. */
const showable = /^(image\/(?!svg)|video\/|audio\/|text\/plain|application\/pdf)/;

/**
 * Creating a store empties `incoming`, so two processes can't share a folder: the second would
 * delete what the first is receiving.
 */
export function createFileStore({
  folder,
  database,
  publicUrl,
  secret = loadSecret(database),
  maximumBytes = 500_000_000,
  // A phone asks for the addresses of a hundred photos at once, and has them out of a building site hours later.
  uploadLifetimeMs = 24 * 60 * 60 * 1000,
}: Options): FileStore & { areas: readonly Area[] } {
  const signer = createSigner(secret);
  const incoming = join(folder, 'incoming');
  const pieces = join(folder, 'pieces');
  // Whatever is still here was interrupted together with the process. Pieces are there to be gone on with.
  rmSync(incoming, { recursive: true, force: true });
  for (const each of [incoming, pieces]) mkdirSync(each, { recursive: true });

  // A storage path becomes a name on the disk only as its hash: no text leads out of the folder or to another's file.
  const localPath = (storagePath: string) => join(folder, createHash('sha256').update(storagePath).digest('hex'));
  const exists = (storagePath: string) => existsSync(localPath(storagePath));
  // Encodes segment by segment: slashes stay, while `a#b.txt` becomes `a%23b.txt` and isn't cut
  // off as a fragment.
  const addressOf = (storagePath: string, query: Record<string, string>) =>
    `${publicUrl}${areaPath}${storagePath.split('/').map(encodeURIComponent).join('/')}?${new URLSearchParams(query)}`;

  // The UUID keeps two files of one name apart. `createPieces` finds the parent by going up
  // exactly these two levels, so their number can't change here alone.
  const newPath = (parent: string, filename: string) => `${parent}/${randomUUID()}/${toSegment(filename)}`;

  const uploads = createUploads(database);
  const receivePiece = createPieces(pieces, maximumBytes);
  const remove = createRemovals(database, localPath);
  const archives = createArchives(database, publicUrl, localPath);
  // The temporary file lies within the same folder so that a rename can put it in place, and its
  // random name keeps simultaneous uploads from writing into each other.
  const store = (storagePath: string, content: AsyncIterable<Buffer>, take?: (putInPlace: () => void) => void) =>
    writeWhole(localPath(storagePath), join(incoming, randomUUID()), content, take);

  async function receive(exchange: Exchange, storagePath: string): Promise<void> {
    const { request, response, url } = exchange;
    const expires = url.searchParams.get('expires') ?? '';
    // The text has to match what `createUploadTarget` signs, character for character. It is
    // checked before any of the body is read.
    if (!signer.isSigned(`PUT ${expires} ${storagePath}`, url.searchParams.get('signature'))) throw forbidden();
    if (Number(expires) < Date.now()) throw new Refusal(403, 'Expired', 'The upload address has expired');
    const piece = await receivePiece(exchange, storagePath);
    // With 5 of 10 bytes here the answer is 202 with `received` 5, and the address isn't used up
    // yet.
    if (piece && piece.received < piece.total) return sendJson(response, 202, { received: piece.received });
    const content = piece ? createReadStream(piece.path) : streamBody(request, maximumBytes);
    const upload = uploads.watch(storagePath, Number(expires), content);
    await store(storagePath, upload.content, upload.take);
    // Comes after `store`: if that throws, the pieces remain for another try.
    piece?.forget();
    response.writeHead(200).end();
  }

  const mayRead = ({ searchParams }: URL, storagePath: string) =>
    signer.isSigned(`GET ${storagePath}`, searchParams.get('signature'));

  async function send(exchange: Exchange, storagePath: string): Promise<void> {
    if (!mayRead(exchange.url, storagePath)) throw forbidden();
    const contentType = contentTypeOf(storagePath);
    const filename = storagePath.slice(storagePath.lastIndexOf('/') + 1);
    // A year of caching rests on a path keeping its content: after a `write` over an existing one,
    // browsers may go on showing their old copy.
    const isSent = await sendFile(exchange, localPath(storagePath), {
      'content-type': contentType,
      'cache-control': 'private, max-age=31536000, immutable',
      ...(!showable.test(contentType) && {
        'content-disposition': `attachment; filename*=UTF-8''${encodeForHeader(filename)}`,
        'content-security-policy': "sandbox; default-src 'none'",
      }),
    });
    if (!isSent) throw notFound('File');
  }

  const area: Area = {
    path: areaPath,
    async handle(exchange) {
      const storagePath = decodePath(exchange.url.pathname.slice(areaPath.length));
      const { method } = exchange.request;
      if (method === 'PUT') await receive(exchange, storagePath);
      else if (method === 'GET' || method === 'HEAD') await send(exchange, storagePath);
      else throw new Refusal(405, 'MethodNotAllowed');
    },
  };

  return {
    areas: [area, archives.area],
    localPath,
    createUploadTarget(parent, filename) {
      const storagePath = newPath(parent, filename);
      const expires = String(Date.now() + uploadLifetimeMs);
      const signature = signer.sign(`PUT ${expires} ${storagePath}`);
      return { storagePath, uploadUrl: addressOf(storagePath, { expires, signature, pieces: 'yes' }) };
    },
    exists,
    downloadUrl: (storagePath) => addressOf(storagePath, { signature: signer.sign(`GET ${storagePath}`) }),
    findByDownloadUrl(address) {
      // The public URL may have a path of its own: one ending in `/app` gives the root
      // `/app/storage/`.
      const root = new URL(publicUrl + areaPath).pathname;
      if (!address.pathname.startsWith(root)) return undefined;
      const storagePath = decodePath(address.pathname.slice(root.length));
      return mayRead(address, storagePath) ? storagePath : undefined;
    },
    // Throws if the source is missing, since there is nothing to link to. Deleting either name
    // leaves the other's content.
    copy(storagePath, parent) {
      const copied = newPath(parent, storagePath.slice(storagePath.lastIndexOf('/') + 1));
      // Contents never change, so both names may stand for the same one.
      linkSync(localPath(storagePath), localPath(copied));
      return copied;
    },
    createArchive: archives.create,
    delete: remove,
    write: (storagePath, content) => store(storagePath, Readable.from([content])),
    async read(storagePath) {
      if (!exists(storagePath)) throw notFound('File');
      return readFile(localPath(storagePath));
    },
  };
}
