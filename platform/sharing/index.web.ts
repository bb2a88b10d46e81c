import { contentTypeOf } from '../internal/contentTypes';
import type { Sharing } from './contract';

export type * from './contract';

/** How long a browser may take to begin with a download. */
const SAVING_MS = 60_000;

/** What a browser does with a file that the user keeps. */
async function save(path: string, filename: string): Promise<void> {
  // A download asks the server itself, which doesn't know the files of this device.
  const address = URL.createObjectURL(await readFile(path));
  const link = document.createElement('a');
  link.href = address;
  link.download = filename;
  link.click();
  setTimeout(() => URL.revokeObjectURL(address), SAVING_MS);
}

const nameOf = (path: string) => decodeURIComponent(path.slice(path.lastIndexOf('/') + 1));

async function readFile(path: string): Promise<File> {
  const content = await (await fetch(path)).blob();
  return new File([content], nameOf(path), { type: content.type });
}

/** Nothing where the browser lets nobody open it: files may arrive long after the tap that asked for them. */
async function openShareSheet(content: ShareData): Promise<'shared' | 'dismissed' | undefined> {
  try {
    await navigator.share(content);
  } catch (error) {
    const { name } = error as Error;
    if (name === 'NotAllowedError') return undefined;
    // Closing the sheet is no failure.
    if (name === 'AbortError') return 'dismissed';
    throw error;
  }
  return 'shared';
}

export const sharing: Sharing = {
  async openFile(path, filename) {
    const isShown = /^(image|audio|video|text)\/|\/pdf$/.test(contentTypeOf(path));
    if (!isShown || !window.open(path, '_blank')) await save(path, filename);
  },
  async saveToPhotoLibrary(path) {
    await save(path, nameOf(path));
  },
  async share({ title, text, url, paths = [] }) {
    const content: ShareData = {
      title,
      text,
      url,
      ...(paths.length > 0 && { files: await Promise.all(paths.map(readFile)) }),
    };
    const outcome = navigator.canShare?.(content) && (await openShareSheet(content));
    if (outcome) return outcome;
    for (const path of paths) await save(path, nameOf(path));
    const words = [text, url].filter(Boolean).join('\n');
    if (words) await sharing.copyToClipboard(words);
    return 'copied';
  },
  copyToClipboard: (text) => navigator.clipboard.writeText(text),
};
