/*
 * Resolves a picture's source to the address to load, draws it, and offers a retry when loading
 * fails. `ImageDynamicSize` works out the address and asks `usePlaceholder` for a copy loaded
 * earlier, then hands both to `ImageImplementation`, which keeps the failure state. A finished
 * load goes into the shared registry before the caller's `onLoad` runs, so a later mount can show
 * that copy while another one loads.
 */
import { type ContentFit, type ImageLoadEvent, ImageView, type ImageViewProps } from 'platform/imageView';
import { memo, useState } from 'react';
import { StyleSheet } from 'react-native';
import { getCopyAddress, type ImageCopy } from 'shared/core/files/imageProxy';
import { FailedImage } from './FailedImage';
import { usePlaceholder } from './usePlaceholder';

export type ImageSource = string | number | { uri?: string };

export type ImageProps = ImageCopy &
  Pick<ImageViewProps, 'style' | 'testID' | 'alt' | 'fadeDuration'> & {
    source?: ImageSource;
    contentFit?: ContentFit;
    /** In place of the copy that the app has loaded already. */
    placeholder?: { uri: string } | number;
    placeholderContentFit?: ContentFit;
    /** A mouse may drag the picture elsewhere, where there is one. */
    draggable?: boolean;
    onLoad?: (event: ImageLoadEvent) => void;
  };

/**
 * A number passes through unchanged, while a string or a `uri` goes through `getCopyAddress` with
 * the remaining props. An empty result becomes `undefined`, which counts as having no picture.
 */
function getDisplaySource({ source, ...copy }: ImageProps): string | number | undefined {
  const address = typeof source === 'object' ? source.uri : source;
  return typeof address === 'string' ? getCopyAddress(address, copy) || undefined : address;
}

type ImageImplementationProps = Omit<ImageViewProps, 'source' | 'onLoad' | 'onError'> & {
  source?: string | number;
  onImageLoaded: (event: ImageLoadEvent) => void;
};

const toViewSource = (source: string | number | undefined) => (typeof source === 'string' ? { uri: source } : source);

type Failure = { source?: string | number; count: number; isTriedAgain: boolean };
/**
 * Compared by identity. `ImageImplementation` resets to this very object while rendering, and the
 * check against it ends the cycle: a fresh object there would set the state again on each render.
 */
const noFailure: Failure = { count: 0, isTriedAgain: false };

export function ImageImplementation({ source, onImageLoaded, ...props }: ImageImplementationProps) {
  const [failure, setFailure] = useState(noFailure);
  // Shown again later, it may well load.
  if (failure !== noFailure && source !== failure.source) setFailure(noFailure);
  // `noFailure` has no source either, so without the first check a missing picture would be taken
  // for a failed one.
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
  // Reached before any failure and again after a retry. The count outlives the retry: the first
  // error makes it 1, `onRetry` keeps 1, and a second error of the same source makes it 2.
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
  // The placeholder is looked up by this resolved address, since the wanted size is read from it.
  const source = getDisplaySource(props);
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
