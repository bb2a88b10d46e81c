import type { ComponentType, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export type VideoStatus = {
  isPlaying: boolean;
  /** Exactly the duration at the end. */
  positionMs: number;
  durationMs: number;
};

/** All positions are in milliseconds and met exactly, not only at the next key frame. */
export type VideoHandle = {
  play(): Promise<void>;
  pause(): Promise<void>;
  playFrom(position: number): Promise<void>;
  setPosition(position: number): Promise<void>;
};

export type VideoViewProps = {
  uri: string;
  autoplay?: boolean;
  /** "cover" fills the box and cuts what lies beyond it. By default the video is whole in it. */
  contentFit?: 'contain' | 'cover';
  style?: StyleProp<ViewStyle>;
  ref?: Ref<VideoHandle>;
  /** Comes with every frame while the video plays, and with whatever else changes. Never before it has loaded. */
  onStatus?: (status: VideoStatus) => void;
  /** The first picture is there. The size is the one in which the video is to be looked at. */
  onReady?: (size: { width: number; height: number }) => void;
  onError?: () => void;
};

/** Shows a video without controls and without taking touches. */
export type VideoView = ComponentType<VideoViewProps>;
