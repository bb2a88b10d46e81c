import { files } from 'platform/files';
import type { DeviceFile, ModernFile } from './modernFile';

/** What each platform does with the files that are handed around in the app. */
export interface FileHelper {
  /** Adds a part that bears the file's name. */
  addFileToFormData(file: DeviceFile, form: FormData): Promise<void>;
  fromWebFile(file: File): Promise<ModernFile>;
  convertToBase64(file: ModernFile): Promise<string>;
}

export class NativeFileHelper implements FileHelper {
  async addFileToFormData({ filename, path }: DeviceFile, form: FormData): Promise<void> {
    await files.appendToForm(form, filename, { path, filename });
  }

  async fromWebFile(_file: File): Promise<never> {
    throw new Error('Cannot handle web files in native');
  }

  async convertToBase64(_file: ModernFile): Promise<never> {
    throw new Error('Method not implement: convertToBase64');
  }
}

export const fileHelper: FileHelper = new NativeFileHelper();
