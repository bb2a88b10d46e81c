import { File } from 'expo-file-system';
import { extensionFor } from '../internal/contentTypes';
import { copyWithName } from '../internal/copyWithName';
import type { FilePicker, PickedFile } from './contract';
import { prepareMedia } from './prepareMedia';

export type * from './contract';

async function takeOver(picked: File): Promise<PickedFile> {
  const copy = await copyWithName(picked, 'picked');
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
    return Promise.all(picked.map(takeOver));
  },
  async pickMedias({ withVideos, multiple, onChosen }) {
    const picked = await pick(withVideos ? ['image/*', 'video/*'] : ['image/*'], multiple);
    if (picked.length > 0) onChosen?.();
    return Promise.all(picked.map((file) => prepareMedia(file, withVideos, () => takeOver(file))));
  },
};
