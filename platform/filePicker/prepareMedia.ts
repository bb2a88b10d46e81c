import { files } from '../files';
import { images } from '../images';
import { contentTypeOf } from '../internal/contentTypes';
import type { PickedFile, PickedMedia } from './contract';

/** Of a photo that had to be made a JPEG: nothing that an eye would miss. */
const JPEG_QUALITY = 90;

async function preparePhoto(file: PickedFile): Promise<PickedMedia> {
  const size = await images.measure(file.path);
  if (file.extension === 'jpg') return { kind: 'photo', ...file, ...size };
  const path = await images.resizeToJpeg(file.path, size, JPEG_QUALITY);
  return { kind: 'photo', name: file.name, path, extension: 'jpg', ...(await files.stat(path)), ...size };
}

type Chosen = {
  name: string;
  /** As the phone tells it, which doesn't know every file. */
  type?: string | null;
};

/** Whether a picture is one, only its content tells. Where videos are left out, they are none either. */
export async function prepareMedia(
  { name, type }: Chosen,
  withVideos: boolean,
  getFile: () => Promise<PickedFile>,
): Promise<PickedMedia> {
  try {
    const file = await getFile();
    const isVideo = (type || contentTypeOf(file.name)).startsWith('video/');
    return isVideo && withVideos ? { kind: 'video', ...file } : await preparePhoto(file);
  } catch (error) {
    console.warn('A picked file cannot be read', error);
    return { kind: 'unreadable', name };
  }
}
