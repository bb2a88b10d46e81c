import { files } from '../files';
import { images } from '../images';
import type { PickedFile, PickedMedia } from './contract';

/** Of a photo that had to be made a JPEG: nothing that an eye would miss. */
const JPEG_QUALITY = 90;

async function preparePhoto(file: PickedFile): Promise<PickedMedia> {
  const size = await images.measure(file.path);
  if (file.extension === 'jpg') return { kind: 'photo', ...file, ...size };
  const path = await images.resizeToJpeg(file.path, size, JPEG_QUALITY);
  return { kind: 'photo', name: file.name, path, extension: 'jpg', ...(await files.stat(path)), ...size };
}

/** The phone says what is a video; whether a picture is one, only its content tells. */
export async function prepareMedia(
  name: string,
  isVideo: boolean,
  getFile: () => Promise<PickedFile>,
): Promise<PickedMedia> {
  try {
    const file = await getFile();
    return isVideo ? { kind: 'video', ...file } : await preparePhoto(file);
  } catch (error) {
    console.warn('A picked file cannot be read', error);
    return { kind: 'unreadable', name };
  }
}
