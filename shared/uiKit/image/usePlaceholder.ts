import { useMemo } from 'react';
import { ImageProxyBuilder, type ImageSize } from 'shared/core/files/imageProxy';
import { getClosestImage, type ImageVersion } from './sizes';

/** The copies that this run of the app has loaded of each picture, by their pixel size. */
const loadedVersions = new Map<string, Map<string, ImageVersion>>();

/**
 * What a picture and its smaller copies have in common. Nothing for what is no full address: a file of the device, a
 * picture of the app.
 */
export function getRegistryKeyForUrl(url: string): string | undefined {
  try {
    const { origin, pathname } = new URL(url);
    return origin + pathname.replace(/-thumbnail(?=\.\w+$)/, '');
  } catch {
    return undefined;
  }
}

export function registerImageLoaded(uri: string, { width, height }: ImageSize): void {
  const key = getRegistryKeyForUrl(ImageProxyBuilder.fromUrl(uri).getBaseUrl());
  if (!key) return;
  const versions = loadedVersions.get(key) ?? new Map<string, ImageVersion>();
  loadedVersions.set(key, versions.set(`${width}x${height}`, { uri, width, height }));
}

function findPlaceholder(source: string | number | undefined): ImageVersion | undefined {
  if (typeof source !== 'string') return undefined;
  const request = ImageProxyBuilder.fromUrl(source);
  const wanted = request.getPreferredSize();
  const key = wanted && getRegistryKeyForUrl(request.getBaseUrl());
  return key ? getClosestImage([...(loadedVersions.get(key)?.values() ?? [])], wanted) : undefined;
}

/**
 * Gives the best copy of the picture that is there already. It stays the same until the source changes, since a better
 * one is only there once the source itself is.
 */
export function usePlaceholder(source: string | number | undefined) {
  return { placeholder: useMemo(() => findPlaceholder(source), [source]), registerImageLoaded };
}
