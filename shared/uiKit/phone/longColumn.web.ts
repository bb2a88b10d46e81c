import type { ViewStyle } from 'react-native';

/**
 * For a plain column of hundreds of elements, each as wide as the column. Where one of them may grow, as a field does
 * with each letter, a browser looks at all of them again, and needs ten times as long for those of a flexible box.
 */
export const longColumn = { display: 'block' } as unknown as ViewStyle;
