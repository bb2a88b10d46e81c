import { device } from 'platform/device';
import { images } from 'platform/images';
import type { ImageSize } from '../domain/attachment';
import { fileAllocator } from './fileAllocator';

/** In pixels: the box that a picture is fitted into before it leaves the device. */
export const imageQualityDimension = {
  standard: { width: 1600, height: 1600 },
  hd: { width: 4032, height: 4032 },
} as const satisfies Record<string, ImageSize>;

export type UploadQuality = keyof typeof imageQualityDimension;

/** The encoders of the two systems mean different things by the same number. */
const JPEG_QUALITY = device.operatingSystem === 'ios' ? 45 : 70;

export class ImageHelper {
  getQualityFromDimension({ width, height }: ImageSize): UploadQuality {
    const { standard } = imageQualityDimension;
    return width > standard.width || height > standard.height ? 'hd' : 'standard';
  }

  getDimensionForQuality(quality: UploadQuality): ImageSize {
    return imageQualityDimension[quality];
  }
}

export class NativeImageHelper extends ImageHelper {
  size(path: string): Promise<ImageSize> {
    return images.measure(path);
  }

  async getQuality(path: string): Promise<UploadQuality> {
    return this.getQualityFromDimension(await this.size(path));
  }

  /** Answers a new JPEG file; the picture itself stays as it is. */
  async resize(path: string, quality: UploadQuality): Promise<string> {
    const resized = await images.resizeToJpeg(path, this.getDimensionForQuality(quality), JPEG_QUALITY);
    return fileAllocator.permanentFromExternallyAllocatedDevicePath(resized, { name: 'NativeImageHelper.resize' });
  }
}

export const imageHelper = new NativeImageHelper();
