import { Image } from 'expo-image';
import type { ImageViewProps } from './contract';

export type * from './contract';

export function ImageView({ source, fadeDuration = 150, alt, onLoad, onError, ...props }: ImageViewProps) {
  const address = typeof source === 'object' ? source.uri : undefined;
  return (
    <Image
      {...props}
      source={source}
      accessible={alt !== undefined}
      accessibilityLabel={alt}
      transition={fadeDuration}
      cachePolicy="memory-disk"
      recyclingKey={address}
      onLoad={({ source: { url, width, height } }) => onLoad?.({ source: address ?? url, width, height })}
      onError={() => onError?.()}
    />
  );
}
