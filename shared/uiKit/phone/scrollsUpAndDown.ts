import type { ViewStyle } from 'react-native';

/**
 * For scroll views inside something that is swiped. A browser that isn't told takes every finger for its own: it tells of
 * a quick swipe late and in a wrong order, or goes back to the page before.
 */
export const scrollsUpAndDown = { touchAction: 'pan-y' } as ViewStyle;
