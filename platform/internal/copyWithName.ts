import { Directory, File, Paths } from 'expo-file-system';
import { device } from '../device';

/** The address of another app's file is a number. Only a copy in a folder bears the name that people know. */
export async function copyWithName(file: File, folderName: string): Promise<File> {
  const folder = new Directory(Paths.cache, folderName, device.randomUuid());
  folder.create({ intermediates: true });
  await file.copy(folder);
  const copy = folder.list().find((entry) => entry instanceof File);
  if (!copy) throw new Error('The file could not be copied.');
  return copy;
}
