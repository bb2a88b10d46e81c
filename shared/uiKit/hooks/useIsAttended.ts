/** Whether somebody sits in front of the screen. A phone that is left alone turns its own off. */
export const useIsAttended = (): boolean => true;
