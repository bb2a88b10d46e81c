import { images } from '../images';
import type { VideoThumbnails } from './contract';

export type * from './contract';

const box = { width: 512, height: 512 };

export const videoThumbnails: VideoThumbnails = {
  /** The phone opens a video as it does a picture, and then takes its first frame. */
  create: (path) => images.resizeToJpeg(path, box, 70),
};
