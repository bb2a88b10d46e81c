/**
 * Around a field and its buttons: pressing one would end the writing before the browser tells of the press. A button
 * that shows only meanwhile would then be gone, and the press with it.
 */
export const keepFocus: object = {
  onMouseDown(event: MouseEvent) {
    if (!(event.target as Element).matches('input, textarea')) event.preventDefault();
  },
};
