import type { StackNavigationOptions } from '@react-navigation/stack';

/** For screens that cover a conversation. On a phone, all in a covered screen keeps its place by itself. */
export const keepCovered: StackNavigationOptions = {};
