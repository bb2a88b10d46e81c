export type FileStat = { size: number; modifiedAt: number };

/**
 * Files on the device. A path is an ordinary address: images, video and `fetch` take it as it is.
 * Folders end with "/". Every failure rejects; nothing is reported as done that is not.
 */
export interface DeviceFiles {
  readonly documentsDirectory: string;
  readonly cachesDirectory: string;
  exists(path: string): Promise<boolean>;
  stat(path: string): Promise<FileStat>;
  list(folder: string): Promise<readonly string[]>;
  /** Deletes a file, or a folder with all that it holds. */
  delete(path: string): Promise<void>;
  copy(from: string, to: string): Promise<void>;
  move(from: string, to: string): Promise<void>;
  writeBase64(path: string, base64: string): Promise<void>;
  readBase64(path: string): Promise<string>;
  writeText(path: string, text: string): Promise<void>;
  download(url: string, path: string, options?: { onProgress?(share: number): void }): Promise<void>;
  /** Sends the file's bytes as the body of a PUT. */
  upload(
    path: string,
    url: string,
    options?: { contentType?: string; onProgress?(share: number): void },
  ): Promise<void>;
  /** Adds the file to a multipart form as a part named `name`. */
  appendToForm(
    form: FormData,
    name: string,
    file: { path: string; filename: string; contentType?: string },
  ): Promise<void>;
}
