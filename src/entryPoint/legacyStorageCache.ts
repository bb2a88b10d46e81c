import { files } from 'platform/files';
import { legacyStorage } from 'platform/storage';

const CACHE_KEY_PREFIX = 'zelfor-cache:';
const CLEARED_KEY = 'zelfor-cache-cleared';

/** Earlier versions cached in the legacy store and in a folder of the documents; nobody reads either any more. */
export class LegacyStorageCache {
  async clear(): Promise<void> {
    if ((await legacyStorage.getItem(CLEARED_KEY)) === 'true') return;
    await legacyStorage.removeItems(await this.getAllCacheKeys());
    const folder = `${files.documentsDirectory}cache`;
    if (await files.exists(folder)) await files.delete(folder);
    // Written last, so that a clean-up cut short runs whole at the next start.
    await legacyStorage.setItem(CLEARED_KEY, 'true');
  }

  async getAllCacheKeys(): Promise<readonly string[]> {
    return (await legacyStorage.getAllKeys()).filter((key) => key.startsWith(CACHE_KEY_PREFIX));
  }
}

export const legacyStorageCache = new LegacyStorageCache();
