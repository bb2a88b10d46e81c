import { useWindowDimensions } from 'react-native';
import type { AdaptText } from './contract';

/** By how much people have their texts enlarged, 1 for not at all. */
export const useFontScale = (): number => useWindowDimensions().fontScale;

// Android leaves room above and below for accents that no line of this typeface needs: texts would sit off centre.
export const adaptText: AdaptText = (style) => ({ includeFontPadding: false, ...style });
