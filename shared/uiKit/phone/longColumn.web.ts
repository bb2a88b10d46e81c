import type { ViewStyle } from 'react-native';

/**
 * For a plain column of hundreds of elements, each as wide as the column. Where one of them may grow, as a field does
 * with each letter, a browser looks at all of them again, and needs ten times as long for those of a flexible box. It
 * need not lay out and paint what is far out of sight: until it has, it takes the element for as high as most are.
 */
export const longColumn = {
  column: { display: 'block' } as unknown as ViewStyle,
  element: { contentVisibility: 'auto', containIntrinsicSize: 'auto 110px' } as unknown as ViewStyle,
};
