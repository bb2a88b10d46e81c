import { type ContentFit, type ImageLoadEvent, ImageView, type ImageViewProps } from 'platform/imageView';
import { memo, useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';
import type { Coordinates } from 'shared/core/runtime/helpers';
import { FailedImage } from './FailedImage';
import { type ImageFormat, ImageProxyBuilder } from './ImageProxyBuilder';
import { type ImageSize, type PreferredSizeName, preferredSizeByName } from './sizes';
import { isZelforUrl } from './storageUrls';
import { usePlaceholder } from './usePlaceholder';

export type ImageSource = string | number | { uri?: string };

export type ImageProps = Pick<ImageViewProps, 'style' | 'testID' | 'alt' | 'fadeDuration'> & {
  source?: ImageSource;
  /** As large as the picture is shown: a smaller copy of a stored one loads sooner. */
  preferredSize?: PreferredSizeName | 'original' | ImageSize;
  contentFit?: ContentFit;
  format?: ImageFormat;
  quality?: number;
  geolocation?: Coordinates;
  debugProxy?: boolean;
  /** In place of the copy that the app has loaded already. */
  placeholder?: { uri: string } | number;
  placeholderContentFit?: ContentFit;
  /** A mouse may drag the picture elsewhere, where there is one. */
  draggable?: boolean;
  onLoad?: (event: ImageLoadEvent) => void;
};

/** Stored pictures come from the image proxy, which makes the copies. All others are shown as they are. */
function useDisplaySource(props: ImageProps): string | number | undefined {
  const { source, preferredSize = 'original', contentFit, format, quality, geolocation, debugProxy = false } = props;
  const address = typeof source === 'object' ? source.uri : source;
  const { latitude, longitude } = geolocation ?? {};
  const size = typeof preferredSize === 'object' ? preferredSize : undefined;
  const { width, height } =
    size ?? (preferredSize === 'original' ? {} : preferredSizeByName[preferredSize as PreferredSizeName]);
  return useMemo(() => {
    if (typeof address !== 'string' || !address.startsWith('http') || !isZelforUrl(address))
      return address || undefined;
    const builder = ImageProxyBuilder.fromUrl(address)
      .setGeolocation(latitude === undefined || longitude === undefined ? undefined : { latitude, longitude })
      .setFormat(format)
      .setQuality(quality)
      .setDebugMode(debugProxy);
    if (contentFit === 'cover') builder.setCoverMax(width, height);
    else builder.setContainMax(width, height);
    return builder.buildUrl();
  }, [address, latitude, longitude, format, quality, debugProxy, width, height, contentFit]);
}

type ImageImplementationProps = Omit<ImageViewProps, 'source' | 'onLoad' | 'onError'> & {
  source?: string | number;
  onImageLoaded: (event: ImageLoadEvent) => void;
};

const toViewSource = (source: string | number | undefined) => (typeof source === 'string' ? { uri: source } : source);

type Failure = { source?: string | number; count: number; isTriedAgain: boolean };
const noFailure: Failure = { count: 0, isTriedAgain: false };

export function ImageImplementation({ source, onImageLoaded, ...props }: ImageImplementationProps) {
  const [failure, setFailure] = useState(noFailure);
  // Shown again later, it may well load.
  if (failure !== noFailure && source !== failure.source) setFailure(noFailure);
  if (source !== undefined && source === failure.source && !failure.isTriedAgain) {
    const { placeholder, placeholderContentFit = props.contentFit } = props;
    return (
      <FailedImage
        style={props.style}
        failures={failure.count}
        onRetry={() => setFailure({ ...failure, isTriedAgain: true })}
      >
        {placeholder !== undefined && (
          <ImageView source={placeholder} contentFit={placeholderContentFit} style={StyleSheet.absoluteFill} />
        )}
      </FailedImage>
    );
  }
  return (
    <ImageView
      {...props}
      source={toViewSource(source)}
      onLoad={onImageLoaded}
      onError={() => setFailure({ source, count: failure.count + 1, isTriedAgain: false })}
    />
  );
}

export const ImageDynamicSize = memo(function ImageDynamicSize(props: ImageProps) {
  const { contentFit, placeholderContentFit = contentFit, onLoad, style, testID, alt, fadeDuration } = props;
  const source = useDisplaySource(props);
  const { placeholder, registerImageLoaded } = usePlaceholder(source);
  return (
    <ImageImplementation
      source={source}
      placeholder={props.placeholder ?? (placeholder && { uri: placeholder.uri })}
      contentFit={contentFit}
      placeholderContentFit={placeholderContentFit}
      fadeDuration={fadeDuration}
      style={style}
      testID={testID}
      alt={alt}
      onImageLoaded={(event) => {
        registerImageLoaded(event.source, event);
        onLoad?.(event);
      }}
    />
  );
});

/**
 * A picture of the app's storage, of the device or of the app itself. A large copy appears over the small one that was
 * seen before.
 */
export const Image = (props: ImageProps) => <ImageDynamicSize {...props} />;
