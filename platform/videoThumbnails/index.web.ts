import { device } from '../device';
import { files } from '../files';
import { fitInto } from '../images/fitInto';
import type { VideoThumbnails } from './contract';

export type * from './contract';

const box = { width: 512, height: 512 };

async function open(path: string): Promise<HTMLVideoElement> {
  const video = document.createElement('video');
  await new Promise((resolve, reject) => {
    video.onloadeddata = resolve;
    video.onerror = () => reject(new Error(`Not a video: ${path}`));
    video.muted = true;
    video.preload = 'auto';
    video.src = path;
  });
  return video;
}

async function draw(video: HTMLVideoElement): Promise<Blob> {
  const size = fitInto(box, { width: video.videoWidth, height: video.videoHeight });
  const canvas = Object.assign(document.createElement('canvas'), size);
  canvas.getContext('2d')?.drawImage(video, 0, 0, size.width, size.height);
  const picture = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.7));
  if (!picture) throw new Error('The picture of the video could not be made.');
  return picture;
}

export const videoThumbnails: VideoThumbnails = {
  async create(path) {
    const video = await open(path);
    try {
      const copy = `${files.cachesDirectory}${device.randomUuid()}.jpg`;
      await files.move(URL.createObjectURL(await draw(video)), copy);
      return copy;
    } finally {
      // A browser opens only so many videos at a time.
      video.removeAttribute('src');
      video.load();
    }
  },
};
