import { device } from '../device';
import { files } from '../files';
import type { ImageSize, Images } from './contract';
import { readExifForCopy } from './exif';
import { fitInto } from './fitInto';
import { inTurn } from './inTurn';

export type * from './contract';

/** In a worker: decoding and encoding a large photo would hold up the page for a second. */
function resize(path: string, size: ImageSize, quality: number): Promise<Blob> {
  const worker = new Worker('/resize-image.js');
  return new Promise<Blob>((resolve, reject) => {
    worker.onerror = (event) => reject(new Error(event.message || 'The picture could not be resized.'));
    worker.onmessage = ({ data }) => (data instanceof Blob ? resolve(data) : reject(new Error(String(data))));
    worker.postMessage({ address: new URL(path, location.href).href, ...size, quality: quality / 100 });
  }).finally(() => worker.terminate());
}

const readFile = async (path: string) => new Uint8Array(await (await fetch(path)).arrayBuffer());

export const images: Images = {
  async measure(path) {
    const picture = new Image();
    await new Promise((resolve, reject) => {
      picture.onload = resolve;
      picture.onerror = () => reject(new Error(`Not a picture: ${path}`));
      picture.src = path;
    });
    return { width: picture.naturalWidth, height: picture.naturalHeight };
  },
  resizeToJpeg: (path, box, quality) =>
    inTurn(async () => {
      const size = fitInto(box, await images.measure(path));
      const copy = `${files.cachesDirectory}${device.randomUuid()}.jpg`;
      const resized = await resize(path, size, quality);
      const parts = [resized.slice(0, 2), readExifForCopy(await readFile(path)), resized.slice(2)];
      await files.move(URL.createObjectURL(new Blob(parts, { type: resized.type })), copy);
      return copy;
    }),
  /** By an element, as it's shown by one: browsers may keep apart what scripts ask for. */
  fetchAhead: (address, signal) =>
    new Promise((resolve, reject) => {
      const picture = new Image();
      picture.fetchPriority = 'low';
      picture.onload = () => resolve();
      picture.onerror = () => reject(new Error(`Cannot fetch ${address}`));
      signal.addEventListener('abort', () => picture.removeAttribute('src'));
      picture.src = address;
    }),
};
