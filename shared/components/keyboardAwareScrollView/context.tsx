import { createContext, type ReactNode, useContext } from 'react';

type KeyboardAwareScrollView = {
  /** Asks the scroll view to look again where the focused field is, and to keep it above the keyboard. */
  update: () => void;
};

const noScrollView: KeyboardAwareScrollView = { update: () => {} };

export const KeyboardAwareScrollViewContext = createContext<KeyboardAwareScrollView>(noScrollView);

/** For fields that grow while somebody writes. */
export const useKeyboardAwareScrollViewContext = (): KeyboardAwareScrollView =>
  useContext(KeyboardAwareScrollViewContext);

/** For what is in no scroll view of its own, though one is around its owner. */
export const KeyboardAwareScrollViewContextNoopProvider = ({ children }: { children: ReactNode }) => (
  <KeyboardAwareScrollViewContext value={noScrollView}>{children}</KeyboardAwareScrollViewContext>
);
