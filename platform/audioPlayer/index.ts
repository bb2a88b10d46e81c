import { type AudioPlayer, type AudioStatus, createAudioPlayer, setAudioModeAsync } from 'expo-audio';
import type { AudioFilePlayer, AudioPlayerStatus } from './contract';

export type * from './contract';

const updateInterval = 50;
const players = new Map<string, AudioPlayer>();

function toStatus({ playing, didJustFinish, isBuffering, error }: AudioStatus): AudioPlayerStatus {
  if (!playing || didJustFinish || error) return 'PAUSED';
  return isBuffering ? 'BUFFERING' : 'PLAYING';
}

function toProgress({ currentTime, duration, didJustFinish }: AudioStatus): number {
  return didJustFinish || !Number.isFinite(duration) || duration <= 0 ? 0 : (currentTime / duration) * 100;
}

export const audioPlayer: AudioFilePlayer = {
  toggle(path, onProgress, onStatus) {
    const known = players.get(path);
    if (known?.playing) return known.pause();
    audioPlayer.pause();
    // Recording has left the phone in a mode in which sound comes out of the earpiece.
    setAudioModeAsync({ allowsRecording: false, playsInSilentMode: true }).catch(console.error);
    if (known) return known.play();
    const player = createAudioPlayer(path, { updateInterval });
    players.set(path, player);
    player.addListener('playbackStatusUpdate', (status) => {
      if (status.didJustFinish) {
        player.pause();
        player.seekTo(0).catch(console.error);
      }
      onStatus(toStatus(status));
      onProgress(toProgress(status));
    });
    player.play();
  },

  pause() {
    for (const player of players.values()) player.pause();
  },

  async cleanup(path) {
    const player = players.get(path);
    players.delete(path);
    // Removed alone, it would play on until the script's memory is tidied up, and nobody could stop it.
    player?.pause();
    player?.remove();
    player?.release();
  },
};
