export type AudioPlayerStatus = 'BUFFERING' | 'PLAYING' | 'PAUSED';

export type OnProgress = (percentage: number) => void;
export type OnStatus = (status: AudioPlayerStatus) => void;

export interface AudioFilePlayer {
  /**
   * Plays the file, or pauses it if it is playing; whatever else played pauses. Progress is told in per cent and is 0
   * again at the end, from where the file plays anew.
   */
  toggle(path: string, onProgress: OnProgress, onStatus: OnStatus): void;
  /** Tells those who show the file anew where it is, if it still plays. */
  follow(path: string, onProgress: OnProgress, onStatus: OnStatus): void;
  /** Whatever plays pauses. */
  pause(): void;
  /** Nobody shows the file any more. The player lets go of it, but what plays is heard until it ends or is paused. */
  cleanup(path: string): Promise<void>;
}
