export type UploadTarget = { storagePath: string; uploadUrl: string };

/** By the name that it gets when the archive is unpacked. */
export type ArchivedFile = { filename: string; storagePath: string; createdAt: Date | string };

export type ArchivedFolder = { name: string; files: readonly ArchivedFile[] };

/**
 * The cloud file storage: contents in a folder, reached by signed addresses. Any text may be asked for as a storage
 * path, also one that a client made up; it names a file only if this store made it.
 */
export interface FileStore {
  /**
   * One signed address that takes a PUT of the file's content, and no other afterwards. As its `pieces` tells, the content
   * may come in several: each with its range, and all with the `file` that they belong to. The answer to one that isn't
   * the last says how much is there, as does that to "bytes *" without content.
   */
  createUploadTarget(folder: string, filename: string): UploadTarget;
  exists(storagePath: string): boolean;
  /** An address that anyone who was given it can read. It is the same each time, so that copies can be kept under it. */
  downloadUrl(storagePath: string): string;
  /**
   * The storage path behind such an address; nothing behind one that this store hasn't signed. The host doesn't matter:
   * devices know this machine by different names.
   */
  findByDownloadUrl(address: URL): string | undefined;
  write(storagePath: string, content: Buffer): Promise<void>;
  read(storagePath: string): Promise<Buffer>;
  /** The same content under a path of its own, which stays when the first one goes. */
  copy(storagePath: string, folder: string): string;
  /** The address of all these files as one, which holds for an hour. It is packed whenever somebody fetches it. */
  createArchive(name: string, files: readonly ArchivedFile[], folders?: readonly ArchivedFolder[]): string;
  /** Belongs to the transaction in which it is called. */
  delete(storagePath: string): void;
  /** Where the content lies on the disk, for libraries that read only what they need of it. Never to be written to. */
  localPath(storagePath: string): string;
}
