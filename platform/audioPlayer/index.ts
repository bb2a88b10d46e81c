import { type AudioPlayer, type AudioStatus, createAudioPlayer, setAudioModeAsync } from 'expo-audio';
import type { AudioFilePlayer, AudioPlayerStatus, OnProgress, OnStatus } from './contract';

export type * from './contract';

const updateInterval = 50;

/** Told nothing once nobody shows the file. */
type Sound = { readonly player: AudioPlayer; tell?: (status: AudioStatus) => void };
const sounds = new Map<string, Sound>();

function toStatus({ playing, didJustFinish, isBuffering, error }: AudioStatus): AudioPlayerStatus {
  if (!playing || didJustFinish || error) return 'PAUSED';
  return isBuffering ? 'BUFFERING' : 'PLAYING';
}

function toProgress({ currentTime, duration, didJustFinish }: AudioStatus): number {
  return didJustFinish || !Number.isFinite(duration) || duration <= 0 ? 0 : (currentTime / duration) * 100;
}

const tellBy = (onProgress: OnProgress, onStatus: OnStatus) => (status: AudioStatus) => {
  onStatus(toStatus(status));
  onProgress(toProgress(status));
};

/** A browser's player says of a sound that has only begun that it doesn't play. */
const report = ({ player, tell }: Sound, status: AudioStatus): void => tell?.({ ...status, playing: player.playing });

function pause(path: string, { player, tell }: Sound): void {
  player.pause();
  if (tell) return;
  sounds.delete(path);
  // Removed alone, it would play on until the script's memory is tidied up, and nobody could stop it.
  player.remove();
  player.release();
}

export const audioPlayer: AudioFilePlayer = {
  toggle(path, onProgress, onStatus) {
    const known = sounds.get(path);
    if (known?.player.playing) return known.player.pause();
    audioPlayer.pause();
    // Recording has left the phone in a mode in which sound comes out of the earpiece.
    setAudioModeAsync({ allowsRecording: false, playsInSilentMode: true }).catch(console.error);
    if (known) return known.player.play();
    const player = createAudioPlayer(path, { updateInterval });
    const sound: Sound = { player, tell: tellBy(onProgress, onStatus) };
    sounds.set(path, sound);
    player.addListener('playbackStatusUpdate', (status) => {
      if (status.didJustFinish) {
        pause(path, sound);
        if (sound.tell) player.seekTo(0).catch(console.error);
      }
      report(sound, status);
    });
    player.play();
  },

  follow(path, onProgress, onStatus) {
    const sound = sounds.get(path);
    if (!sound) return;
    sound.tell = tellBy(onProgress, onStatus);
    report(sound, sound.player.currentStatus);
  },

  pause() {
    for (const [path, sound] of sounds) pause(path, sound);
  },

  async cleanup(path) {
    const sound = sounds.get(path);
    if (!sound) return;
    sound.tell = undefined;
    if (!sound.player.playing) pause(path, sound);
  },
};
