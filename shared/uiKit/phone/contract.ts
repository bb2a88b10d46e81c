import type { TextStyle, View } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';

/** Returns true when it has used the press up. */
export type BackHandler = () => boolean | undefined | null;

export interface BackButton {
  /** The handler added last is asked first. Gives the function that removes it. */
  subscribe(handler: BackHandler): () => void;
}

export interface Keyboard {
  isShown(): boolean;
  /** Of the part of the window that it covers, 0 where the window makes room by itself. */
  getHeight(): number;
  subscribe(listener: () => void): () => void;
  hide(): void;
  /** Scrolls what is being written into out from under the keyboard, and a space below it, where the system doesn't. */
  revealField(space?: number): void;
  /** What is being written into, to be told from others only. */
  getFocusedField(): unknown;
}

/** The covered height again, following the keyboard frame by frame. */
export type UseAnimatedKeyboardHeight = () => SharedValue<number>;

/** Makes the platform draw a text as the kit means it, and enlarge it with the system's texts when it `isScaled`. */
export type AdaptText = (style: TextStyle, isScaled: boolean) => TextStyle;

/** Keeps a touch that turned into a drag from being anything else too. A phone does so by itself. */
export interface TouchClaims {
  /** The `ref` of the view that has the gesture. */
  readonly area: (view: View | null) => void;
  /** To be called as soon as the touch is known for a drag. */
  claim(): void;
}
