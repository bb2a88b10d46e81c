export type AudioPlayerStatus = 'BUFFERING' | 'PLAYING' | 'PAUSED';

export interface AudioFilePlayer {
  /**
   * Plays the file, or pauses it if it is playing; whatever else played pauses. Progress is told in per cent and is 0
   * again at the end, from where the file plays anew.
   */
  toggle(path: string, onProgress: (percentage: number) => void, onStatus: (status: AudioPlayerStatus) => void): void;
  /** Whatever plays pauses. */
  pause(): void;
  /** Lets go of the file. */
  cleanup(path: string): Promise<void>;
}
