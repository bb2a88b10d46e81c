import type { ImageSize } from '../../domain/attachment';
import type { Coordinates } from '../../runtime/helpers';
import { type ImageFormat, ImageProxyBuilder } from './ImageProxyBuilder';
import { type PreferredSizeName, preferredSizeByName } from './sizes';
import { isZelforUrl } from './storageUrls';

export type ImageCopy = {
  /** As large as the picture is shown: a smaller copy of a stored one loads sooner. */
  preferredSize?: PreferredSizeName | 'original' | ImageSize;
  contentFit?: string;
  format?: ImageFormat;
  quality?: number;
  geolocation?: Coordinates;
  debugProxy?: boolean;
};

/** How a conversation shows a photo among its messages. */
export const copyInConversation = { preferredSize: 'small', contentFit: 'cover' } as const satisfies ImageCopy;

/** How a record shows one of its photos. */
export const copyInRecord = { preferredSize: 'thumbnail', contentFit: 'cover' } as const satisfies ImageCopy;

/** Stored pictures come from the image proxy, which makes the copies. All others are shown as they are. */
export function getCopyAddress(address: string, copy: ImageCopy): string {
  if (!address.startsWith('http') || !isZelforUrl(address)) return address;
  const { preferredSize = 'original', contentFit, format, quality, geolocation, debugProxy } = copy;
  const size = typeof preferredSize === 'object' ? preferredSize : undefined;
  const { width, height } =
    size ?? (preferredSize === 'original' ? {} : preferredSizeByName[preferredSize as PreferredSizeName]);
  const builder = ImageProxyBuilder.fromUrl(address)
    .setGeolocation(geolocation)
    .setFormat(format)
    .setQuality(quality)
    .setDebugMode(debugProxy);
  if (contentFit === 'cover') builder.setCoverMax(width, height);
  else builder.setContainMax(width, height);
  return builder.buildUrl();
}
