import { filePicker as devicePicker, type PickedFile } from 'platform/filePicker';
import { getExtension, replaceUriComponents } from '../runtime/helpers';
import { fileAllocator } from './fileAllocator';
import { type ModernDocument, ModernFileHelper } from './modernFile';

const accessor = { name: 'NativeFilePicker.pickDocument' };

async function keep({ path, name, size }: PickedFile): Promise<ModernDocument> {
  const kept = await fileAllocator.permanentFromExternallyAllocatedDevicePath(path, accessor, getExtension(name));
  return ModernFileHelper.document(replaceUriComponents(name), kept, { size });
}

/** Files that people choose on their phone. They may delete their own: what is handed out are permanent copies. */
export class NativeFilePicker {
  /** Nothing when the user changes their mind. */
  async pickDocuments(): Promise<ModernDocument[] | undefined> {
    const picked = await devicePicker.pickDocuments();
    return picked.length > 0 ? Promise.all(picked.map(keep)) : undefined;
  }
}

export const filePicker = new NativeFilePicker();
