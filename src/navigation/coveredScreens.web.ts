import type { StackNavigationOptions } from '@react-navigation/stack';

/** A browser would give them no room: a list would lose its place, and stand elsewhere on the way back. */
export const coveredScreens: StackNavigationOptions = { detachPreviousScreen: false };
