import { sharing } from 'platform/sharing';
import { fileAllocator } from './fileAllocator';
import { galleryHandler } from './galleryHandler';

/** Hands files over to the person. On a phone, that is the viewer for the file's type, which can also keep it. */
export class NativeFileSaver {
  /** The viewer only takes files of the device. */
  async viewDocument(location: string, name: string): Promise<void> {
    await sharing.openFile(await fileAllocator.temporaryIfNeeded(location), name);
  }

  download(location: string, filename: string): Promise<void> {
    return this.viewDocument(location, filename);
  }

  async downloadImage(location: string, _filename: string): Promise<void> {
    await galleryHandler.saveToGallery(location);
  }
}

export const fileSaver = new NativeFileSaver();
