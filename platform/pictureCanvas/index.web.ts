import type { Drawing, UsePictureCanvas } from './contract';
import { drawPictureScript } from './drawPictureScript';

export type * from './contract';

const script = `${drawPictureScript}
onmessage = ({ data }) => drawPicture(data).then(postMessage, (error) => postMessage(String(error)));`;

async function drawJpeg(drawing: Drawing): Promise<Uint8Array> {
  const address = URL.createObjectURL(new Blob([script], { type: 'text/javascript' }));
  const worker = new Worker(address);
  const picture = await new Promise<Blob>((resolve, reject) => {
    worker.onerror = (event) => reject(new Error(event.message || 'The picture could not be drawn.'));
    worker.onmessage = ({ data }) => (data instanceof Blob ? resolve(data) : reject(new Error(String(data))));
    worker.postMessage(drawing);
  }).finally(() => {
    worker.terminate();
    URL.revokeObjectURL(address);
  });
  return new Uint8Array(await picture.arrayBuffer());
}

const canvas = { drawJpeg, element: null };

export const usePictureCanvas: UsePictureCanvas = () => canvas;
