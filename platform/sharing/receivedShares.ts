import { Directory, File, Paths } from 'expo-file-system';
import { clearSharedPayloads, getSharedPayloads } from 'expo-sharing';
import { contentTypeOf, plainBytes } from '../internal/contentTypes';
import { copyWithName } from '../internal/copyWithName';
import type { ReceivedItem, ReceivedShares } from './contract';

const folderName = 'received';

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

/** The files of the share before are no longer asked for. */
function makeRoom(): void {
  const folder = new Directory(Paths.cache, folderName);
  if (folder.exists) folder.delete();
}

export const receivedShares: ReceivedShares = {
  async take() {
    const payloads = getSharedPayloads();
    clearSharedPayloads();
    if (payloads.some(({ value }) => isFile(value))) makeRoom();
    return Promise.all(
      payloads.map(({ value, mimeType }) => (isFile(value) ? takeFile(value, mimeType) : { text: value })),
    );
  },
};
