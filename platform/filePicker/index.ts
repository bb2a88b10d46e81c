import { Directory, File, Paths } from 'expo-file-system';
import { device } from '../device';
import { extensionFor } from '../internal/contentTypes';
import type { FilePicker, PickedFile } from './contract';
import { prepareMedia } from './prepareMedia';

export type * from './contract';

/** The address of a picked file is a number. Only a copy in a folder bears the name that people know. */
async function copyWithName(picked: File): Promise<PickedFile> {
  const folder = new Directory(Paths.cache, 'picked', device.randomUuid());
  folder.create({ intermediates: true });
  await picked.copy(folder);
  const copy = folder.list().find((entry) => entry instanceof File);
  if (!copy) throw new Error('The picked file could not be copied.');
  return { path: copy.uri, name: copy.name, extension: extensionFor(picked.type, copy.name), size: copy.size };
}

async function pick(mimeTypes: string[], multiple: boolean): Promise<File[]> {
  const { result } = multiple
    ? await File.pickFileAsync({ mimeTypes, multipleFiles: true })
    : await File.pickFileAsync({ mimeTypes });
  return result ? [result].flat() : [];
}

export const filePicker: FilePicker = {
  async pickDocuments({ multiple, onChosen }) {
    const picked = await pick(['*/*'], multiple);
    if (picked.length > 0) onChosen?.();
    return Promise.all(picked.map(copyWithName));
  },
  async pickMedias({ withVideos, multiple, onChosen }) {
    const picked = await pick(withVideos ? ['image/*', 'video/*'] : ['image/*'], multiple);
    if (picked.length > 0) onChosen?.();
    return Promise.all(picked.map((file) => prepareMedia(file, withVideos, () => copyWithName(file))));
  },
};
