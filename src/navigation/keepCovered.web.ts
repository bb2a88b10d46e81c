import type { StackNavigationOptions } from '@react-navigation/stack';

/** A browser would give the covered screen no room: its list would lose its place, and stand elsewhere on the way back. */
export const keepCovered: StackNavigationOptions = { detachPreviousScreen: false };
