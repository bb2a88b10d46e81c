import type { FilePicker, PickedFile } from './contract';

export type * from './contract';

const toPickedFile = (file: File): PickedFile => ({
  path: URL.createObjectURL(file),
  name: file.name,
  size: file.size,
});

export const filePicker: FilePicker = {
  pickDocuments: () =>
    new Promise((resolve) => {
      const input = document.createElement('input');
      input.type = 'file';
      input.multiple = true;
      input.onchange = () => resolve(Array.from(input.files ?? [], toPickedFile));
      input.oncancel = () => resolve([]);
      input.click();
    }),
};
