import { files } from 'platform/files';
import { parseRemotePath } from '../backend/downloadUrls';
import { uuid } from '../runtime/device';
import { getExtension } from '../runtime/helpers';
import { FileStorageError } from './fileStorageError';
import { permanentFileTrackerRegistry } from './permanentFileRegistry';
import { temporaryFileRegistry } from './temporaryFileRegistry';

/** Who asks for a file, as the tracker of permanent files shows it. */
export type Accessor = { readonly name: string };

async function write(path: string, bytes: Uint8Array): Promise<string> {
  try {
    await files.writeBytes(path, bytes);
  } catch (error) {
    throw new FileStorageError(error instanceof Error ? error.message : String(error), { cause: error });
  }
  return path;
}

/** A name comes from anywhere. Whatever it holds, the file stays in its folder. */
const toSegment = (filename: string) => encodeURIComponent(filename.replace(/[/\\]/g, '_').replace(/^\.{0,2}$/, '_'));

const isPermanent = (path: string) => path.includes(files.documentsDirectory);

const createTemporaryPath = (extension: string) => `${files.cachesDirectory}temporary/${uuid()}.${extension}`;
const createPermanentPath = (extension: string) => `${files.documentsDirectory}${uuid()}.${extension}`;

/** The registries keep books. A file is as good without an entry, so nobody waits for them. */
function note(noting: Promise<void>): void {
  noting.catch((error) => console.error('Cannot note a file', error));
}

const noteAccess = (path: string, { name }: Accessor) => note(permanentFileTrackerRegistry.markAccessed(path, name));
const noteDeletion = (path: string) => note(permanentFileTrackerRegistry.markDeleted(path));

type InProgress = Map<string, Promise<string>>;

function joinOrStart(inProgress: InProgress, key: string, start: () => Promise<string>): Promise<string> {
  const work = inProgress.get(key) ?? start().finally(() => inProgress.delete(key));
  inProgress.set(key, work);
  return work;
}

export const FileAllocator = {
  /** In a browser, the files of the device have addresses of the app itself. */
  isLocalPath: (path: string) =>
    /^(file:\/\/|blob:)/.test(path) ||
    path.startsWith(files.documentsDirectory) ||
    path.startsWith(files.cachesDirectory),

  isRemotePath: (path: string) => /^https?:\/\//.test(path),

  resolveLocalPathToBlob: async (path: string): Promise<Blob> => (await fetch(path)).blob(),
};

/**
 * Gives every file of the device its path. Temporary files are copies of what lies elsewhere, made anew when they are
 * missing; permanent ones are the user's own, and whoever asked for one deletes it.
 */
export class NativeFileAllocator {
  /** What is in progress, by source: the temporary copies, and the downloads for copies of either kind. */
  private readonly temporaries: InProgress = new Map();
  private readonly downloads: InProgress = new Map();

  async temporaryIfNeeded(path: string, extension?: string): Promise<string> {
    if (!FileAllocator.isLocalPath(path)) return this.temporaryFromExternallyAllocatedDevicePath(path, extension);
    // What has been sent is off the device, and without network its message has no other address yet.
    if (isPermanent(path) && !(await this.exists(path))) throw new Error(`${path} is gone`);
    return path;
  }

  temporaryFromExternallyAllocatedDevicePath(source: string, extension = getExtension(source)): Promise<string> {
    return joinOrStart(this.temporaries, source, async () => {
      const known = await this.findTemporary(source);
      if (known) return known;
      const path = await this.writeFromUri(source, createTemporaryPath(extension));
      note(temporaryFileRegistry.set(source, path));
      return path;
    });
  }

  temporaryFromRemotePath(url: string, extension?: string): Promise<string> {
    return this.temporaryFromExternallyAllocatedDevicePath(url, extension);
  }

  async temporaryFromData(extension: string, bytes: Uint8Array): Promise<string> {
    const path = await write(createTemporaryPath(extension), bytes);
    // Nobody will ask for this source; the entry is there so that the file is deleted one day.
    note(temporaryFileRegistry.set(uuid(), path));
    return path;
  }

  /** For whoever still needs a file of this device when its owner deletes it. */
  async temporaryCopy(path: string): Promise<string> {
    const copy = createTemporaryPath(getExtension(path));
    await files.copy(path, copy);
    note(temporaryFileRegistry.set(uuid(), copy));
    return copy;
  }

  /** For whoever sends a file that its owner may send once more. */
  async permanentCopy(path: string, accessor: Accessor, extension = getExtension(path)): Promise<string> {
    const copy = createPermanentPath(extension);
    await files.copy(path, copy);
    noteAccess(copy, accessor);
    return copy;
  }

  async permanentIfNeeded(path: string, accessor: Accessor, extension?: string): Promise<string> {
    return FileAllocator.isLocalPath(path)
      ? path
      : this.permanentFromExternallyAllocatedDevicePath(path, accessor, extension);
  }

  async permanentFromExternallyAllocatedDevicePath(
    source: string,
    accessor: Accessor,
    extension = getExtension(source),
  ): Promise<string> {
    const path = await this.writeFromUri(source, createPermanentPath(extension));
    noteAccess(path, accessor);
    return path;
  }

  permanentFromRemotePath(url: string, accessor: Accessor, extension?: string): Promise<string> {
    return this.permanentFromExternallyAllocatedDevicePath(url, accessor, extension);
  }

  /** Only the path: the caller writes the file. */
  allocatePermanentFilepath(extension: string, accessor: Accessor): string {
    const path = createPermanentPath(extension);
    noteAccess(path, accessor);
    return path;
  }

  async permanentFromData(extension: string, bytes: Uint8Array, accessor: Accessor): Promise<string> {
    const path = await write(createPermanentPath(extension), bytes);
    noteAccess(path, accessor);
    return path;
  }

  async delete(path: string): Promise<void> {
    noteDeletion(path);
    await files.delete(path);
  }

  exists(path: string): Promise<boolean> {
    return files.exists(path);
  }

  async size(path: string): Promise<number> {
    return (await files.stat(path)).size;
  }

  /** Replaces what is at `to`. */
  async move(from: string, to: string, accessor: Accessor): Promise<void> {
    noteDeletion(from);
    noteAccess(to, accessor);
    await files.move(from, to);
  }

  /** Within its folder. Replaces what has that name already, and answers the new path. */
  async rename(path: string, filename: string, accessor: Accessor): Promise<string> {
    const folder = this.affirmExternalDevicePath(path.slice(0, path.lastIndexOf('/')));
    const renamed = `${folder}/${toSegment(filename)}`;
    if (isPermanent(renamed)) noteAccess(renamed, accessor);
    await files.move(path, renamed);
    return renamed;
  }

  /** Some parts of the phone name a file by its bare path. */
  affirmExternalDevicePath(path: string): string {
    return FileAllocator.isLocalPath(path) || /^\w+:/.test(path) ? path : `file://${path}`;
  }

  parseRemotePath(url: string): string {
    return parseRemotePath(url);
  }

  async fromBlob(_blob: Blob): Promise<never> {
    throw new Error('Cannot handle blobs in native');
  }

  async fromWebFile(_file: File): Promise<never> {
    throw new Error('Cannot handle web files in native');
  }

  private async findTemporary(source: string): Promise<string | undefined> {
    const path = await temporaryFileRegistry.get(source).catch((error) => {
      console.error('Cannot look a file up', error);
      return undefined;
    });
    return path && (await files.exists(path)) ? path : undefined;
  }

  private async writeFromUri(source: string, target: string): Promise<string> {
    if (FileAllocator.isRemotePath(source)) return this.writeFromRemotePath(source, target);
    // What another app shares stays its own; what a part of this app has written is taken over.
    if (source.startsWith('content://')) await files.copy(source, target);
    else await files.move(source, target);
    return target;
  }

  /** Only the download is shared: of two that ask for a file, one may delete its own at any time. */
  private async writeFromRemotePath(url: string, target: string): Promise<string> {
    const path = await joinOrStart(this.downloads, url, async () => {
      await files.download(url, target);
      return target;
    });
    if (path !== target) await files.copy(path, target);
    return target;
  }
}

export const fileAllocator = new NativeFileAllocator();
