import { links } from 'platform/links';

export class NativeDirectoryUtils {
  /** The browser fetches the archive: it can go on with large ones while the app is closed. */
  async downloadDirectory({ downloadUrl }: { downloadUrl: string; filename: string }): Promise<void> {
    await links.download(downloadUrl);
  }
}

export const directoryUtils = new NativeDirectoryUtils();
