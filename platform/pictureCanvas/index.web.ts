import { takeOverExif } from '../images/exif';
import type { Drawing, UsePictureCanvas } from './contract';
import { drawPictureScript } from './drawPictureScript';

export type * from './contract';

const script = `${drawPictureScript}
onmessage = ({ data }) => drawPicture(data).then(postMessage, (error) => postMessage(String(error)));`;

/** A drawing whose files are there: nobody else answers for those of the device. */
type Job = Omit<Drawing, 'photo' | 'fonts'> & { photo?: Blob; fonts?: Record<string, Blob> };

async function readFile(path: string): Promise<Blob> {
  const answer = await fetch(path);
  if (!answer.ok) throw new Error(`Not a file: ${path}`);
  return answer.blob();
}

async function readFonts(files: Drawing['fonts'] = {}): Promise<Record<string, Blob>> {
  const fonts = Object.entries(files).map(async ([family, file]) => [family, await readFile(file)] as const);
  return Object.fromEntries(await Promise.all(fonts));
}

/** The worker starts while the files are still read. */
async function draw(job: Promise<Job>): Promise<Blob> {
  const address = URL.createObjectURL(new Blob([script], { type: 'text/javascript' }));
  const worker = new Worker(address);
  return new Promise<Blob>((resolve, reject) => {
    worker.onerror = (event) => reject(new Error(event.message || 'The picture could not be drawn.'));
    worker.onmessage = ({ data }) => (data instanceof Blob ? resolve(data) : reject(new Error(String(data))));
    job.then((ready) => worker.postMessage(ready)).catch(reject);
  }).finally(() => {
    worker.terminate();
    URL.revokeObjectURL(address);
  });
}

async function drawJpeg(drawing: Drawing): Promise<Uint8Array> {
  const photo = 'photo' in drawing ? readFile(drawing.photo) : undefined;
  const job = Promise.all([photo, readFonts(drawing.fonts)]).then(([photo, fonts]) => ({ ...drawing, photo, fonts }));
  const [picture, original] = await Promise.all([draw(job), photo?.then((file) => file.arrayBuffer())]);
  const bytes = new Uint8Array(await picture.arrayBuffer());
  return original ? takeOverExif(new Uint8Array(original), bytes) : bytes;
}

const canvas = { drawJpeg, element: null };

export const usePictureCanvas: UsePictureCanvas = () => canvas;
