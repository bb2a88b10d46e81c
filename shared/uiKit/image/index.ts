export type { ImageLoadEvent } from 'platform/imageView';
export { Image, ImageDynamicSize, type ImageProps, type ImageSource } from './Image';
export { type ImageFormat, ImageProxyBuilder, imageFormats } from './ImageProxyBuilder';
export {
  getClosestImage,
  type ImageSize,
  type PreferredSizeName,
  preferredSizeByName,
  preferredSizeNameKeys,
} from './sizes';
export { getStorageUrlsByEnv, isZelforUrl } from './storageUrls';
