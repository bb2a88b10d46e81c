import { createObjectStore, keysUnder, outcomeOf } from '../internal/browser/objectStore';
import { getServiceWorker } from '../internal/browser/serviceWorker';
import { contentTypeOf, plainBytes } from '../internal/contentTypes';
import { endWithSilence } from '../network/lostRequests';
import type { DeviceFiles } from './contract';
import { putFile, stallLimitMs } from './putFile';
import { goesInPieces, sendInPieces } from './sendInPieces';
import { TransferError } from './transferError';

export type * from './contract';
export { TransferError } from './transferError';

type StoredFile = { content: Blob; modifiedAt: number };

/** Where the service worker finds what it answers under this address. */
const root = '/device-files/';
const store = createObjectStore('zelfor-files');

/** Addresses and keys differ in how they write a space or an accent. */
function toKey(path: string): string {
  if (!path.startsWith(root)) throw new Error(`Not a file of this device: ${path}`);
  try {
    return decodeURIComponent(path);
  } catch {
    return path;
  }
}

/** There are no folders, only keys that begin alike. */
const keysIn = (folder: string) => keysUnder(asFolder(toKey(folder)));
const asFolder = (key: string) => (key.endsWith('/') ? key : `${key}/`);

const toPath = (key: string) => encodeURI(key).replace(/[?#]/g, encodeURIComponent);

/** The name decides on the type; without a telling name, what the sender says of pictures, sound and video. */
function typeFor(key: string, content: Blob): string {
  const type = contentTypeOf(key);
  return type === plainBytes && /^(image|audio|video)\/(?!svg)/.test(content.type) ? content.type : type;
}

async function find(entries: IDBObjectStore, path: string): Promise<StoredFile> {
  const file = await outcomeOf<StoredFile | undefined>(entries.get(toKey(path)));
  if (!file) throw new Error(`File does not exist: ${path}`);
  return file;
}

const read = (path: string) => store.transact('readonly', (entries) => find(entries, path));

const toEntry = (content: Blob, key: string): StoredFile => ({
  content: content.slice(0, content.size, typeFor(key, content)),
  modifiedAt: Date.now(),
});

async function write(path: string, content: Blob): Promise<void> {
  const key = toKey(path);
  await store.change((entries) => entries.put(toEntry(content, key), key));
  // Whoever gets a path may show it at once, also on the very first visit.
  await getServiceWorker();
}

async function fetchFile(url: string, signal?: AbortSignal): Promise<Response> {
  const response = await fetch(url, { signal }).catch((cause) => {
    throw new TransferError('network', 'The download broke off.', undefined, { cause });
  });
  if (!response.ok) throw new TransferError('refused', `The download was refused: ${response.status}`, response.status);
  return response;
}

/** Hears of the bytes as they come; the browser moves a long answer to the disk by itself. */
function readBody({ body, headers }: Response, onBytes: (received: number) => void): Promise<Blob> {
  const reader = body?.getReader();
  let received = 0;
  const counted = new ReadableStream<Uint8Array>({
    async pull(controller) {
      const { done = true, value } = (await reader?.read()) ?? {};
      if (done || !value) return controller.close();
      received += value.length;
      onBytes(received);
      controller.enqueue(value);
    },
  });
  return new Response(counted, { headers }).blob();
}

/** A browser waits without end for what a silent network has lost, and so would all who ask for the same file. */
async function fetchContent(url: string, onProgress?: (share: number) => void): Promise<Blob> {
  const request = new AbortController();
  const response = await fetchFile(url, request.signal).finally(endWithSilence(request));
  const total = Number(response.headers.get('content-length'));
  let timer: ReturnType<typeof setTimeout>;
  const watch = () => {
    clearTimeout(timer);
    timer = setTimeout(() => request.abort(), stallLimitMs);
  };
  watch();
  return readBody(response, (received) => {
    watch();
    // A compressed answer is longer than the length it was announced with.
    if (total) onProgress?.(Math.min(received / total, 1));
  })
    .catch((cause) => {
      throw new TransferError('network', 'The download broke off.', undefined, { cause });
    })
    .finally(() => clearTimeout(timer));
}

export const files: DeviceFiles = {
  documentsDirectory: `${root}documents/`,
  cachesDirectory: `${root}caches/`,

  exists: (path) =>
    store.transact('readonly', async (entries) => {
      const counts = [entries.count(toKey(path)), entries.count(keysIn(path))].map(outcomeOf);
      return (await Promise.all(counts)).some((count) => count > 0);
    }),

  async stat(path) {
    const { content, modifiedAt } = await read(path);
    return { size: content.size, modifiedAt };
  },

  async list(folder) {
    const prefix = asFolder(toKey(folder));
    const keys = await store.transact('readonly', (entries) => outcomeOf(entries.getAllKeys(keysIn(folder))));
    const names = keys.map((key) => /^[^/]+\/?/.exec(String(key).slice(prefix.length))?.[0] ?? '');
    return [...new Set(names)].map((name) => toPath(prefix + name));
  },

  delete: (path) =>
    store.transact('readwrite', async (entries) => {
      if ((await outcomeOf(entries.count(keysIn(path)))) === 0) await find(entries, path);
      await outcomeOf(entries.delete(toKey(path)));
      await outcomeOf(entries.delete(keysIn(path)));
    }),

  async copy(from, to) {
    const content = from.startsWith(root) ? (await read(from)).content : await (await fetchFile(from)).blob();
    await write(to, content);
  },

  async move(from, to) {
    if (!from.startsWith(root)) {
      await files.copy(from, to);
      URL.revokeObjectURL(from);
      return;
    }
    const key = toKey(to);
    await store.transact('readwrite', async (entries) => {
      const { content } = await find(entries, from);
      await outcomeOf(entries.delete(toKey(from)));
      await outcomeOf(entries.put(toEntry(content, key), key));
    });
  },

  writeBytes: (path, bytes) => write(path, new Blob([bytes as Uint8Array<ArrayBuffer>])),

  async readBase64(path) {
    const bytes = new Uint8Array(await (await read(path)).content.arrayBuffer());
    let characters = '';
    // In parts: a function takes only so many arguments.
    for (let start = 0; start < bytes.length; start += 8192) {
      characters += String.fromCharCode(...bytes.subarray(start, start + 8192));
    }
    return btoa(characters);
  },

  writeText: (path, text) => write(path, new Blob([text])),

  async download(url, path, { onProgress } = {}) {
    await write(path, await fetchContent(url, onProgress));
  },

  async upload(path, url, options = {}) {
    const { content, modifiedAt } = await read(path);
    const { size, type } = content;
    if (!goesInPieces(url, size)) return void (await putFile(content, url, options));
    const { contentType = type, signal } = options;
    await sendInPieces(path, { size, modifiedAt }, url, options, (piece) =>
      putFile(content.slice(piece.start, piece.end), piece.url, { contentType, signal }, piece.contentRange),
    );
  },

  async appendToForm(form, name, { path, filename, contentType }) {
    const { content } = await read(path);
    form.append(name, contentType ? content.slice(0, content.size, contentType) : content, filename);
  },
};
