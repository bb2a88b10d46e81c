import { extensionFor } from '../internal/contentTypes';
import type { FilePicker, PickedFile } from './contract';
import { prepareMedia } from './prepareMedia';

export type * from './contract';

const toPickedFile = (file: File): PickedFile => ({
  path: URL.createObjectURL(file),
  name: file.name,
  extension: extensionFor(file.type, file.name),
  size: file.size,
});

const pick = (accept: string, multiple: boolean) =>
  new Promise<readonly File[]>((resolve) => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple });
    input.onchange = () => resolve([...(input.files ?? [])]);
    input.oncancel = () => resolve([]);
    input.click();
  });

export const filePicker: FilePicker = {
  async pickDocuments({ multiple, onChosen }) {
    const picked = await pick('', multiple);
    if (picked.length > 0) onChosen?.();
    return picked.map(toPickedFile);
  },
  async pickMedias({ withVideos, multiple, onChosen }) {
    const picked = await pick(withVideos ? 'image/*,video/*' : 'image/*', multiple);
    if (picked.length > 0) onChosen?.();
    return Promise.all(picked.map((file) => prepareMedia(file, withVideos, async () => toPickedFile(file))));
  },
};
