import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import type { Images } from './contract';
import { fitInto } from './fitInto';
import { inTurn } from './inTurn';

export type * from './contract';

const load = (path: string) => ImageManipulator.manipulate(path).renderAsync();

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
        return (await resized.saveAsync({ format: SaveFormat.JPEG, compress: quality / 100 })).uri;
      } finally {
        resized.release();
      }
    }),
};
