import { mkdir, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import sharp from 'sharp';
import { drawScene } from '../../service/images/drawScene';

/** What every phone's camera sees: a building site with a crane at work, upright as a phone shows it. */
export const cameraFilm = join(__dirname, '../../dist/camera.mjpeg');

const size = { width: 1080, height: 1920 };
const frames = 12;

export default async function drawCameraFilm(): Promise<void> {
  const pictures = Array.from({ length: frames }, (_, frame) => {
    const progress = Math.abs((2 * frame) / frames - 1);
    const scene = drawScene('site', 3, { width: (size.height * 4) / 3, height: size.height, progress });
    return sharp(Buffer.from(scene))
      .flatten()
      .resize({ ...size, position: 'right' })
      .jpeg()
      .toBuffer();
  });
  await mkdir(dirname(cameraFilm), { recursive: true });
  // Pictures one after another are such a film.
  await writeFile(cameraFilm, Buffer.concat(await Promise.all(pictures)));
}
