import { device } from 'platform/device';
import { storage } from 'platform/storage';
import { sha1 } from '../../runtime/digests/sha1';

const DONE_LINKS_KEY = 'startLinksDone';
const REMEMBERED = 20;

/**
 * Android hands the link that started the app over again whenever the app comes back after its process ended, whoever
 * uses it by then. In a browser somebody must have opened it again.
 */
export const comesAgainByItself = (): boolean => !device.isBrowser;

/**
 * Who opens a link again means it, but for the one who has come in by it. The link may hold a token, which is not to be
 * found on the device.
 */
const describe = (link: string, userId: string | undefined) => sha1(comesAgainByItself() ? link : `${userId} ${link}`);

async function readDone(): Promise<readonly string[]> {
  try {
    return (await storage.getItem<string[]>(DONE_LINKS_KEY)) ?? [];
  } catch (error) {
    console.error('Cannot read which links are done', error);
    return [];
  }
}

/** Whether a link that started the app has nothing more to say to whoever is there now. */
export async function isStartLinkDone(link: string, userId: string | undefined): Promise<boolean> {
  return (await readDone()).includes(describe(link, userId));
}

export async function rememberStartLink(link: string, userId: string): Promise<void> {
  const done = [...(await readDone()), describe(link, userId)];
  await storage.setItem(DONE_LINKS_KEY, done.slice(-REMEMBERED));
}

/** Whoever has left a place comes back by the link that had brought them there. */
export async function forgetStartLinks(): Promise<void> {
  if (!comesAgainByItself()) await storage.removeItem(DONE_LINKS_KEY);
}
