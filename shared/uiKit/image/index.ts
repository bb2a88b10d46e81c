export type { ImageLoadEvent } from 'platform/imageView';
export {
  getStorageUrlsByEnv,
  type ImageFormat,
  ImageProxyBuilder,
  type ImageSize,
  imageFormats,
  isZelforUrl,
  type PreferredSizeName,
  preferredSizeByName,
  preferredSizeNameKeys,
} from 'shared/core/files/imageProxy';
export { Image, ImageDynamicSize, type ImageProps, type ImageSource } from './Image';
export { getClosestImage } from './sizes';
