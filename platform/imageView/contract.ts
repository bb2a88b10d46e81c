import type { ComponentType } from 'react';
import type { ImageStyle, StyleProp } from 'react-native';

export type ContentFit = 'cover' | 'contain' | 'fill' | 'none' | 'scale-down';

/** Which picture has loaded, by the address that was asked for, and its size in pixels. */
export type ImageLoadEvent = { source: string; width: number; height: number };

export type ImageViewProps = {
  /** An address, or the number by which the bundler knows one of the app's own pictures. */
  source?: { uri: string } | number;
  /** Shown until the source is there. It should be at hand. */
  placeholder?: { uri: string } | number;
  contentFit?: ContentFit;
  placeholderContentFit?: ContentFit;
  /** In milliseconds. */
  fadeDuration?: number;
  style?: StyleProp<ImageStyle>;
  testID?: string;
  /** What the picture shows, for people who hear the screen. */
  alt?: string;
  onLoad?: (event: ImageLoadEvent) => void;
  onError?: () => void;
};

/** Shows a picture in its box. Another source never leaves the old picture standing while it loads. */
export type ImageView = ComponentType<ImageViewProps>;
