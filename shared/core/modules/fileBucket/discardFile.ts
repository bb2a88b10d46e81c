import { fileAllocator } from '../../files/fileAllocator';

/** Answers whether the file is off the device. The phone, or whoever cleans it up, may have been faster. */
export async function discardFile(path: string): Promise<boolean> {
  try {
    if (await fileAllocator.exists(path)) await fileAllocator.delete(path);
    return true;
  } catch (error) {
    console.error('Cannot delete a file that was not sent', error);
    return false;
  }
}
