/**
 * Short vibrations as feedback, by strength, by outcome or plain.
 */
export interface Haptics {
  impact(strength: 'light' | 'medium'): Promise<void>;
  notify(kind: 'success' | 'error'): Promise<void>;
  vibrate(): Promise<void>;
}
