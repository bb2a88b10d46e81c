export type FileStat = { size: number; modifiedAt: number };

export type DownloadOptions = { onProgress?(share: number): void };
export type UploadOptions = {
  contentType?: string;
  onProgress?(share: number): void;
  signal?: AbortSignal;
  /** For a copy that is made anew for each try, and always alike: the file that it is made from. */
  madeFrom?: string;
};

/**
 * Files on the device. A path is an ordinary address: images, video and `fetch` take it as it is. On the phone it begins
 * with "file://", in a browser with "/device-files/". Folders come into being with their first file; those that a path names here end with "/".
 * Every failure rejects; nothing is reported as done that is not. `download` and `upload` reject with a `TransferError`
 * when the network or the other side is at fault.
 */
export interface DeviceFiles {
  readonly documentsDirectory: string;
  readonly cachesDirectory: string;
  /** Whether there is such a file, or such a folder. */
  exists(path: string): Promise<boolean>;
  stat(path: string): Promise<FileStat>;
  /** Paths of the files and folders that lie directly in a folder. */
  list(folder: string): Promise<readonly string[]>;
  /** Deletes a file, or a folder with all that it holds. */
  delete(path: string): Promise<void>;
  /** `from` may also be what another app or a picker handed over ("content://…", "blob:…"). Replaces what was at `to`. */
  copy(from: string, to: string): Promise<void>;
  /** Replaces what was at `to`. */
  move(from: string, to: string): Promise<void>;
  writeBytes(path: string, bytes: Uint8Array): Promise<void>;
  readBase64(path: string): Promise<string>;
  writeText(path: string, text: string): Promise<void>;
  download(url: string, path: string, options?: DownloadOptions): Promise<void>;
  /** Sends the file's bytes as the body of a PUT. */
  upload(path: string, url: string, options?: UploadOptions): Promise<void>;
  /** Adds the file to a multipart form as a part named `name`. */
  appendToForm(
    form: FormData,
    name: string,
    file: { path: string; filename: string; contentType?: string },
  ): Promise<void>;
}
