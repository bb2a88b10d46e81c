import { Directory, File, FileMode, Paths, UploadType } from 'expo-file-system';
import { contentTypeOf } from '../internal/contentTypes';
import type { DeviceFiles, UploadOptions } from './contract';
import { goesInPieces, type Piece, pieceBytes, sendInPieces } from './sendInPieces';
import { TransferError } from './transferError';

export type * from './contract';
export { TransferError } from './transferError';

const asFolder = (uri: string) => (uri.endsWith('/') ? uri : `${uri}/`);

/** What lies at a path: a file or a folder. */
const at = (path: string) => (Paths.info(path).isDirectory ? new Directory(path) : new File(path));

function existing(path: string): File {
  const file = new File(path);
  if (!file.exists) throw new Error(`File does not exist: ${path}`);
  return file;
}

/** A file that can be written: its folder comes into being with it. */
function writable(path: string): File {
  const file = new File(path);
  file.parentDirectory.create({ intermediates: true, idempotent: true });
  return file;
}

/** The phone puts the reason into a text. An answer that was not a success is told by its status. */
function toDownloadError(cause: unknown): TransferError {
  const message = cause instanceof Error ? cause.message : String(cause);
  const status = /response has status: (\d+)/.exec(message)?.[1];
  return new TransferError(status ? 'refused' : 'network', message, status ? Number(status) : undefined, { cause });
}

/** Resolves to the text of the answer. */
async function put(file: File, url: string, headers: Record<string, string>, options: UploadOptions): Promise<string> {
  const { onProgress, signal } = options;
  const sent = file.upload(url, {
    httpMethod: 'PUT',
    uploadType: UploadType.BINARY_CONTENT,
    headers,
    signal,
    onProgress: ({ bytesSent, totalBytes }) => {
      if (totalBytes > 0) onProgress?.(bytesSent / totalBytes);
    },
  });
  const { status, body } = await sent.catch((cause) => {
    throw new TransferError('network', 'The upload broke off.', undefined, { cause });
  });
  if (status < 200 || status > 299) throw new TransferError('refused', `The upload was refused: ${status}`, status);
  return body;
}

/** The phone sends only whole files, so a piece becomes one for as long as it takes. */
async function withPiece<Result>(file: File, { start, end }: Piece, work: (piece: File) => Promise<Result>) {
  const piece = writable(`${files.cachesDirectory}pieces/${start}-${file.name}`);
  const handle = file.open(FileMode.ReadOnly);
  try {
    handle.offset = start;
    piece.write(handle.readBytes(end - start));
    return await work(piece);
  } finally {
    handle.close();
    if (piece.exists) piece.delete();
  }
}

export const files: DeviceFiles = {
  documentsDirectory: asFolder(Paths.document.uri),
  cachesDirectory: asFolder(Paths.cache.uri),

  exists: async (path) => at(path).exists,
  async stat(path) {
    const { size, lastModified } = existing(path);
    return { size, modifiedAt: lastModified ?? 0 };
  },
  async list(folder) {
    const entries = new Directory(folder).list();
    return entries.map((entry) => (entry instanceof Directory ? asFolder(entry.uri) : entry.uri));
  },
  delete: async (path) => at(path).delete(),
  copy: async (from, to) => new File(from).copy(writable(to), { overwrite: true }),
  move: async (from, to) => new File(from).move(writable(to), { overwrite: true }),
  writeBytes: async (path, bytes) => writable(path).write(bytes),
  readBase64: async (path) => existing(path).base64(),
  writeText: async (path, text) => writable(path).write(text),

  async download(url, path, { onProgress } = {}) {
    // What broke off leaves its beginning behind, which must not pass for the file.
    const part = writable(`${path}.part`);
    try {
      await File.downloadFileAsync(url, part, {
        idempotent: true,
        onProgress: ({ bytesWritten, totalBytes }) => {
          if (totalBytes > 0) onProgress?.(bytesWritten / totalBytes);
        },
      });
    } catch (error) {
      if (part.exists) part.delete();
      throw toDownloadError(error);
    }
    await part.move(new File(path), { overwrite: true });
  },

  async upload(path, url, options = {}) {
    const file = existing(path);
    const headers = { 'Content-Type': options.contentType ?? contentTypeOf(path) };
    // A full phone can't hold a piece beside the file.
    const isWhole = !goesInPieces(url, file.size) || Paths.availableDiskSpace < 2 * pieceBytes;
    if (isWhole) return void (await put(file, url, headers, options));
    const { signal } = options;
    await sendInPieces(path, await files.stat(path), url, options, (piece) =>
      withPiece(file, piece, (part) =>
        put(part, piece.url, { ...headers, 'Content-Range': piece.contentRange }, { signal }),
      ),
    );
  },

  async appendToForm(form, name, { path, filename, contentType = contentTypeOf(path) }) {
    const file = existing(path);
    // The phone's `fetch` asks a part for its bytes while it sends; types only know the parts of browsers.
    const part = { name: filename, type: contentType, size: file.size, bytes: () => file.bytes() };
    form.append(name.replaceAll('"', '%22').replaceAll(/[\r\n]/g, ' '), part as unknown as Blob);
  },
};
