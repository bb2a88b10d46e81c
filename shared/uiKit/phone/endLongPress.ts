/** Phones know by themselves that a long press is over when it has been felt. */
export const endLongPress = (): void => {};
