import type { ViewStyle } from 'react-native';

/** For a plain column of hundreds of elements, each as wide as the column. Phones lay them out as any others. */
export const longColumn: ViewStyle = {};
