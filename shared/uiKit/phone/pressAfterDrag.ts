/** A phone ends the press of whatever is dragged along. */
export const preventPressAfterDrag = (): void => {};
