import { contentTypeOf } from '../internal/contentTypes';
import type { Sharing } from './contract';

export type * from './contract';

/** What a browser does with a file that the user keeps. */
function save(path: string, filename: string): void {
  const link = document.createElement('a');
  link.href = path;
  link.download = filename;
  link.click();
}

const nameOf = (path: string) => decodeURIComponent(path.slice(path.lastIndexOf('/') + 1));

async function readFile(path: string): Promise<File> {
  const content = await (await fetch(path)).blob();
  return new File([content], nameOf(path), { type: content.type });
}

export const sharing: Sharing = {
  async openFile(path, filename) {
    const isShown = /^(image|audio|video|text)\/|\/pdf$/.test(contentTypeOf(path));
    if (!isShown || !window.open(path, '_blank')) save(path, filename);
  },
  async saveToPhotoLibrary(path) {
    save(path, nameOf(path));
  },
  async share({ title, text, url, paths = [] }) {
    const content: ShareData = {
      title,
      text,
      url,
      ...(paths.length > 0 && { files: await Promise.all(paths.map(readFile)) }),
    };
    if (navigator.canShare?.(content)) {
      await navigator.share(content).catch((error) => {
        // Closing the sheet is no failure.
        if (error.name !== 'AbortError') throw error;
      });
      return 'shared';
    }
    for (const path of paths) save(path, nameOf(path));
    const words = [text, url].filter(Boolean).join('\n');
    if (words) await sharing.copyToClipboard(words);
    return 'copied';
  },
  copyToClipboard: (text) => navigator.clipboard.writeText(text),
};
