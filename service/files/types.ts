export type UploadTarget = { storagePath: string; uploadUrl: string };

/** The cloud file storage: contents in a folder, reached by signed addresses. */
export interface FileStore {
  /** One signed address that takes a PUT of the file's content until it expires. */
  createUploadTarget(folder: string, filename: string): UploadTarget;
  exists(storagePath: string): boolean;
  size(storagePath: string): number;
  /** An address that anyone who was given it can read. */
  downloadUrl(storagePath: string): string;
  write(storagePath: string, content: Buffer): Promise<void>;
  read(storagePath: string): Promise<Buffer>;
}
