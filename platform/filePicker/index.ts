import { Directory, File, Paths } from 'expo-file-system';
import { device } from '../device';
import type { FilePicker, PickedFile } from './contract';

export type * from './contract';

/** The address of a picked file is a number. Only a copy in a folder bears the name that people know. */
async function copyWithName(picked: File): Promise<PickedFile> {
  const folder = new Directory(Paths.cache, 'picked', device.randomUuid());
  folder.create({ intermediates: true });
  await picked.copy(folder);
  const copy = folder.list().find((entry) => entry instanceof File);
  if (!copy) throw new Error('The picked file could not be copied.');
  return { path: copy.uri, name: copy.name, size: copy.size };
}

export const filePicker: FilePicker = {
  async pickDocuments() {
    const { result } = await File.pickFileAsync({ multipleFiles: true });
    return Promise.all((result ?? []).map(copyWithName));
  },
};
