import type { ViewStyle } from 'react-native';

/** For a plain column of hundreds of elements, each as wide as the column. Phones lay them out as any others. */
export const longColumn: { readonly column: ViewStyle; readonly element: ViewStyle } = { column: {}, element: {} };
