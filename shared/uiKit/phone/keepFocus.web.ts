import { isWriting } from './keyboard.web';

/**
 * For what may be pressed while somebody writes: a browser would end the writing before it tells of the press. A button
 * that shows only meanwhile would then be gone, and the press with it.
 */
export const keepFocus: object = {
  onMouseDown(event: MouseEvent) {
    const isOnField = (event.target as Element).closest('input, textarea, [contenteditable]') !== null;
    if (isWriting() && !isOnField) event.preventDefault();
  },
};
