import type { Links } from './contract';
import { readDynamicLink } from './dynamicLink';

type IncomingLinks = {
  getInitial(): Promise<string | null>;
  listen(listener: (url: string) => void): () => void;
  open: Links['open'];
};

/** Both kinds of links come the same way; each is reported as one kind only. */
export const createLinks = ({ getInitial, listen, open }: IncomingLinks): Links => ({
  async getInitialUrl() {
    const url = await getInitial();
    return url && !readDynamicLink(url) ? url : null;
  },
  onUrl: (listener) =>
    listen((url) => {
      if (!readDynamicLink(url)) listener(url);
    }),
  async getInitialDynamicLink() {
    return readDynamicLink((await getInitial()) ?? '') ?? null;
  },
  onDynamicLink: (listener) =>
    listen((url) => {
      const link = readDynamicLink(url);
      if (link) listener(link);
    }),
  open,
});
