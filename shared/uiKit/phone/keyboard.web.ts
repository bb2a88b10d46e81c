import { useEffect } from 'react';
import { Keyboard as SystemKeyboard } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import type { Keyboard, UseAnimatedKeyboardHeight } from './contract';

/** What one types into. */
const fields =
  'textarea, [contenteditable], input:not([type=button], [type=checkbox], [type=radio], [type=range], [type=file])';

const LAYOUT_TIME = 50;

export const isWriting = (): boolean => Boolean(document.activeElement?.matches(fields));

const events = ['focusin', 'focusout'] as const;

export const keyboard: Keyboard = {
  // No browser tells whether one is up. On a phone it comes and goes with the focus; a computer has a real one.
  isShown: () => isWriting() && matchMedia('(pointer: coarse)').matches,
  getHeight() {
    // Most browsers shrink the page for the keyboard. The others lay it over, and only the visible part gets smaller.
    const view = window.visualViewport;
    return view && view.scale <= 1.01 ? Math.max(0, window.innerHeight - view.height - view.offsetTop) : 0;
  },
  subscribe(listener) {
    // A field that loses the focus to another one does so before that one has it.
    const onFocusChange = () => queueMicrotask(listener);
    for (const event of events) document.addEventListener(event, onFocusChange);
    window.visualViewport?.addEventListener('resize', listener);
    return () => {
      for (const event of events) document.removeEventListener(event, onFocusChange);
      window.visualViewport?.removeEventListener('resize', listener);
    };
  },
  hide: () => SystemKeyboard.dismiss(),
  revealField(space = 0) {
    // What makes room for the keyboard has to be laid out first.
    setTimeout(() => {
      // Whatever a mouse presses has the focus, even a photo that it drags.
      if (!isWriting()) return;
      const field = document.activeElement;
      if (field instanceof HTMLElement) field.style.scrollMarginBottom = `${space}px`;
      field?.scrollIntoView({ block: 'nearest' });
    }, LAYOUT_TIME);
  },
  getFocusedField: () => document.activeElement,
};

export const useAnimatedKeyboardHeight: UseAnimatedKeyboardHeight = () => {
  const height = useSharedValue(keyboard.getHeight());
  useEffect(() => keyboard.subscribe(() => height.set(keyboard.getHeight())), [height]);
  return height;
};
