/*
 * Plays a video with expo-video, whose seconds become the milliseconds of the contract. Commands
 * go from the ref to the player, and the player's events come back through one function that calls
 * onStatus or onError. Handle and listeners are made anew when the player changes.
 */
import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect, useImperativeHandle, useRef } from 'react';
import type { VideoViewProps } from './contract';

/**
 * In seconds: about sixty reports for each one played.
 */
const frame = 1 / 60;

export function PhoneVideoView({
  uri,
  autoplay = false,
  contentFit = 'contain',
  style,
  ref,
  ...callbacks
}: VideoViewProps) {
  // The listeners outlive a render. Through this ref they reach the callbacks of the latest one
  // without subscribing again.
  const latest = useRef(callbacks);
  latest.current = callbacks;
  const player = useVideoPlayer({ uri }, (created) => {
    created.timeUpdateEventInterval = frame;
    created.seekTolerance = { toleranceBefore: 0, toleranceAfter: 0 };
    if (autoplay) created.play();
  });

  useImperativeHandle(ref, () => {
    const seek = (position: number) => {
      player.currentTime = position / 1000;
    };
    return {
      play: async () => player.play(),
      pause: async () => player.pause(),
      async playFrom(position) {
        seek(position);
        player.play();
      },
      setPosition: async (position) => seek(position),
    };
  }, [player]);

  useEffect(() => {
    const report = (isAtEnd = false) => {
      const { duration, currentTime, playing, status } = player;
      if (status === 'error') latest.current.onError?.();
      // Written with "!" so that a duration of NaN stops here as well as 0.
      if (status === 'error' || !(duration > 0)) return;
      const position = isAtEnd ? duration : Math.min(currentTime, duration);
      latest.current.onStatus?.({
        isPlaying: playing && !isAtEnd,
        positionMs: position * 1000,
        durationMs: duration * 1000,
      });
    };
    const subscriptions = [
      player.addListener('timeUpdate', () => report()),
      player.addListener('playingChange', () => report(player.currentTime >= player.duration)),
      player.addListener('statusChange', () => report()),
      player.addListener('playToEnd', () => {
        // Left running, it would start by itself as soon as it's set back.
        player.pause();
        // The clock may stop just short: at 4.18 of 4.2 seconds this still reports 4200 of 4200
        // ms, and not playing.
        report(true);
      }),
    ];
    return () => {
      for (const subscription of subscriptions) subscription.remove();
    };
  }, [player]);

  return (
    <VideoView
      player={player}
      style={style}
      pointerEvents="none"
      nativeControls={false}
      contentFit={contentFit}
      // The other kind stands still while the view around it moves and fades.
      surfaceType="textureView"
      onFirstFrameRender={() => {
        const size = player.videoTrack?.size;
        if (size) latest.current.onReady?.(size);
      }}
    />
  );
}
