export type { ImageSize } from '../../domain/attachment';
export { copyInConversation, copyInRecord, getCopyAddress, type ImageCopy } from './copyAddress';
export { type ImageFormat, ImageProxyBuilder, imageFormats } from './ImageProxyBuilder';
export { type PreferredSizeName, preferredSizeByName, preferredSizeNameKeys } from './sizes';
export { getStorageUrlsByEnv, isZelforUrl } from './storageUrls';
