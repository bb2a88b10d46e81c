import type { StackNavigationOptions } from '@react-navigation/stack';

/** A phone takes covered screens out of its drawing, and all in them keeps its place. */
export const coveredScreens: StackNavigationOptions = {};
