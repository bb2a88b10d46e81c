import { sharing } from 'platform/sharing';
import { legacyStorage } from 'platform/storage';
import { globalPermissionRequester } from '../runtime/globalPermissionRequester';
import { Permissions } from '../runtime/permissions';
import { fileAllocator } from './fileAllocator';

const ALBUM = 'Zelfor';
const AUTO_SAVE_KEY = 'galleryAutoSave';

/** The device's setting to keep every photo and video that is taken. Earlier versions wrote it to the same place. */
export const galleryAutoSave = {
  isEnabled: async () => (await legacyStorage.getItem(AUTO_SAVE_KEY)) === 'enabled',
  setEnabled: (isEnabled: boolean) => legacyStorage.setItem(AUTO_SAVE_KEY, isEnabled ? 'enabled' : 'disabled'),
};

/** Puts photos and videos into the phone's photo library. */
export class GalleryHandler {
  async autoSaveToGallery(path: string): Promise<void> {
    if (await galleryAutoSave.isEnabled()) await this.saveToGallery(path);
  }

  /** Tells whether the medium is in the library now; never rejects. */
  async saveToGallery(location: string): Promise<boolean> {
    try {
      if (!(await this.requestPhotoLibraryPermission())) return false;
      await sharing.saveToPhotoLibrary(await fileAllocator.temporaryIfNeeded(location), ALBUM);
      return true;
    } catch (error) {
      console.error('Cannot save to the photo library', error);
      return false;
    }
  }

  async requestPhotoLibraryPermission(): Promise<boolean> {
    const status = await globalPermissionRequester.request('photo_library', 'save-media-to-gallery');
    return Permissions.convertStatusToBoolean(status);
  }
}

export const galleryHandler = new GalleryHandler();
