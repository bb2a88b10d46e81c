import { device } from '../device';
import { getStartingClick, onTrayClick } from '../push/clicks';
import type { PushPayload } from '../push/contract';
import type { Links } from './contract';
import { readDynamicLink } from './dynamicLink';

type IncomingLinks = {
  getInitial(): Promise<string | null>;
  listen(listener: (url: string) => void): () => void;
  open: Links['open'];
  download: Links['download'];
};

/** A notification says where in the app it leads to, so that a click on it opens this place as a link would. */
const readClick = (payload: PushPayload | undefined): string | null =>
  typeof payload?.link === 'string' ? `${device.bundleId}://${payload.link}` : null;

/** Both kinds of links come the same way; each is reported as one kind only. */
export function createLinks({ getInitial, listen, open, download }: IncomingLinks): Links {
  const getFirst = async () => (await getInitial()) ?? readClick(await getStartingClick());

  function listenToAll(listener: (url: string) => void): () => void {
    const stopLinks = listen(listener);
    const stopClicks = onTrayClick((payload) => {
      const url = readClick(payload);
      if (url) listener(url);
    });
    return () => {
      stopLinks();
      stopClicks();
    };
  }

  return {
    async getInitialUrl() {
      const url = await getFirst();
      return url && !readDynamicLink(url) ? url : null;
    },
    onUrl: (listener) =>
      listenToAll((url) => {
        if (!readDynamicLink(url)) listener(url);
      }),
    async getInitialDynamicLink() {
      return readDynamicLink((await getFirst()) ?? '') ?? null;
    },
    onDynamicLink: (listener) =>
      listenToAll((url) => {
        const link = readDynamicLink(url);
        if (link) listener(link);
      }),
    open,
    download,
  };
}
