export { AnimatedText } from './AnimatedText';
export { StyledNestedText } from './StyledNestedText';
export { NonAccessibleText, Text, type TextProps } from './Text';
export { type FontWeight, getFontFamilyFromWeight } from './typeface';
