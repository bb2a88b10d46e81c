import { File } from 'expo-file-system';
import { Image } from 'expo-image';
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import { contentTypeOf } from '../internal/contentTypes';
import type { Images } from './contract';
import { takeOverExif } from './exif';
import { fitInto } from './fitInto';
import { inTurn } from './inTurn';

export type * from './contract';

const load = (path: string) => ImageManipulator.manipulate(path).renderAsync();

/** The library drops what the camera noted. A copy without it is better than none. */
async function keepExif(path: string, copyPath: string): Promise<void> {
  // Of a film there is a picture of its beginning. Its file may be larger than the memory.
  if (contentTypeOf(path).startsWith('video/')) return;
  try {
    const copy = new File(copyPath);
    copy.write(takeOverExif(await new File(path).bytes(), await copy.bytes()));
  } catch (error) {
    console.warn('Cannot keep what the camera noted', error);
  }
}

/** Pictures are released by hand: the script's memory does not feel their weight. */
export const images: Images = {
  measure: (path) =>
    inTurn(async () => {
      const picture = await load(path);
      const { width, height } = picture;
      picture.release();
      return { width, height };
    }),
  resizeToJpeg: (path, box, quality) =>
    inTurn(async () => {
      const original = await load(path);
      const resized = await ImageManipulator.manipulate(original)
        .resize(fitInto(box, original))
        .renderAsync()
        .finally(() => original.release());
      try {
        const { uri } = await resized.saveAsync({ format: SaveFormat.JPEG, compress: quality / 100 });
        await keepExif(path, uri);
        return uri;
      } finally {
        resized.release();
      }
    }),
  // The phone's library can't be stopped. What comes too late is there for the next time.
  async fetchAhead(address) {
    if (!(await Image.prefetch(address, 'disk'))) throw new Error(`Cannot fetch ${address}`);
  },
};
