import { setStringAsync } from 'expo-clipboard';
import { File } from 'expo-file-system';
import { startActivityAsync } from 'expo-intent-launcher';
import { Album, Asset } from 'expo-media-library';
import { isAvailableAsync, shareAsync } from 'expo-sharing';
import { Share } from 'react-native';
import { contentTypeOf } from '../internal/contentTypes';
import type { Sharing } from './contract';

export type * from './contract';

const viewAction = 'android.intent.action.VIEW';
/** Lets the other app read this one file. */
const grantReading = 1;

export const sharing: Sharing = {
  async openFile(path) {
    const { contentUri } = new File(path);
    await startActivityAsync(viewAction, { data: contentUri, type: contentTypeOf(path), flags: grantReading });
  },
  async saveToPhotoLibrary(path, title) {
    const album = await Album.get(title);
    if (album) await Asset.create(path, album);
    else await Album.create(title, [path], false);
  },
  async share({ title, text, url, paths = [] }) {
    if (paths.length === 0) {
      await Share.share({ title, message: [text, url].filter(Boolean).join('\n') });
      return 'shared';
    }
    if (!(await isAvailableAsync())) throw new Error('This phone cannot share files.');
    // The sheet takes one file at a time.
    for (const path of paths) await shareAsync(path, { mimeType: contentTypeOf(path), dialogTitle: title ?? text });
    return 'shared';
  },
  async copyToClipboard(text) {
    await setStringAsync(text);
  },
};
