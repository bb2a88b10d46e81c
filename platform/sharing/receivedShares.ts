import { CryptoDigestAlgorithm, digestStringAsync } from 'expo-crypto';
import { Directory, File, Paths } from 'expo-file-system';
import { clearSharedPayloads, getSharedPayloads } from 'expo-sharing';
import { contentTypeOf, plainBytes } from '../internal/contentTypes';
import { copyWithName } from '../internal/copyWithName';
import { storage } from '../storage';
import type { ReceivedItem, ReceivedShares } from './contract';

const folderName = 'received';
const SETTLED_SHARE_KEY = 'settledShare';

/** Files have addresses of the app that shares them. All else is what somebody wrote or where they were. */
const isFile = (value: string) => value.startsWith('content://');

/** The other app may take its file back, so it is copied at once. */
async function takeFile(address: string, contentType = plainBytes): Promise<ReceivedItem> {
  const original = new File(address);
  try {
    const { uri: path, name } = await copyWithName(original, folderName);
    return { path, name, contentType: contentType.includes('*') ? contentTypeOf(name) : contentType };
  } catch (error) {
    console.warn('A shared file cannot be read', error);
    return { path: address, name: original.name, contentType };
  }
}

/** Nobody asks any more for what came before the app started. Later shares may wait for their rooms side by side. */
function deleteOldFiles(): void {
  const folder = new Directory(Paths.cache, folderName);
  if (folder.exists) folder.delete();
}

/** Whether it has been dealt with before. Who can't tell asks once more. */
async function isSettled(share: string): Promise<boolean> {
  try {
    return (await storage.getItem(SETTLED_SHARE_KEY)) === share;
  } catch (error) {
    console.warn('Cannot read which share is settled', error);
    return false;
  }
}

let hasStarted = false;
/** What was shared may be private, so its digest stands for it. */
let latestShare: string | undefined;

export const receivedShares: ReceivedShares = {
  async take() {
    const payloads = getSharedPayloads();
    clearSharedPayloads();
    const isStart = !hasStarted;
    hasStarted = true;
    if (isStart) deleteOldFiles();
    if (payloads.length === 0) return [];
    const values = payloads.map(({ value }) => value);
    latestShare = await digestStringAsync(CryptoDigestAlgorithm.SHA256, JSON.stringify(values));
    // Android hands over what once opened the app whenever it comes back after its process ended.
    if (isStart && (await isSettled(latestShare))) return [];
    return Promise.all(
      payloads.map(({ value, mimeType }) => (isFile(value) ? takeFile(value, mimeType) : { text: value })),
    );
  },
  async settle() {
    if (latestShare) await storage.setItem(SETTLED_SHARE_KEY, latestShare);
  },
};
