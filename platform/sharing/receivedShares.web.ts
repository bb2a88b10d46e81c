import { contentTypeOf } from '../internal/contentTypes';
import type { ReceivedItem, ReceivedShares } from './contract';

/** Where the service worker leaves the form in which browsers hand over what was shared. */
const cacheName = 'received';
const address = '/shared';

async function takeForm() {
  // Pages that came without encryption have no such storage, and nothing can be shared with them.
  const kept = await globalThis.caches?.match(address, { cacheName });
  return kept?.formData().finally(() => caches.delete(cacheName));
}

const toFileItem = (file: File): ReceivedItem => ({
  path: URL.createObjectURL(file),
  name: file.name,
  contentType: file.type || contentTypeOf(file.name),
});

export const receivedShares: ReceivedShares = {
  async take() {
    const form = await takeForm();
    if (!form) return [];
    // React Native describes a smaller form than browsers have.
    const read = <Value>(field: string) => form.getAll(field) as unknown as readonly Value[];
    // A field that nobody has filled holds an empty file without a name.
    const files = read<File>('files').filter(({ name }) => name);
    if (files.length > 0) return files.map(toFileItem);
    const text = [...read<string>('text'), ...read<string>('url')].filter(Boolean).join('\n');
    return text ? [{ text }] : [];
  },
  /** A browser hands each form over once. */
  async settle() {},
};
