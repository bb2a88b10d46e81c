import { useRef, useState } from 'react';
import { type SharedValue, useSharedValue } from 'react-native-reanimated';
import { createMeshContext, useMeshContextSetup } from '../hooks';

/** Positions are in milliseconds. */
export type VideoPlayerHandle = {
  pause(): void;
  /** Without a position from where it stands, and from the beginning when that is the end. */
  play(position?: number): void;
  /** Whether it plays or not stays as it is. */
  setPosition(position: number): void;
};

type VideoPlayerFields = VideoPlayerHandle & {
  progressMs: SharedValue<number>;
  /** 0 until it's known. */
  durationMs: SharedValue<number>;
  playing: SharedValue<boolean>;
};

/** What a video's player and its controls, wherever they are drawn, know of each other. */
export const VideoPlayerContext = createMeshContext<VideoPlayerFields>();

/** Made by whoever owns the video: `ref` is for the player, `context` for the provider around it and its controls. */
export function useVideoPlayerContext() {
  const ref = useRef<VideoPlayerHandle>(null);
  const [commands] = useState<VideoPlayerHandle>(() => ({
    pause: () => ref.current?.pause(),
    play: (position) => ref.current?.play(position),
    setPosition: (position) => ref.current?.setPosition(position),
  }));
  const progressMs = useSharedValue(0);
  const durationMs = useSharedValue(0);
  const playing = useSharedValue(false);
  return { ref, context: useMeshContextSetup({ ...commands, progressMs, durationMs, playing }) };
}
