export { AnimatedText } from './AnimatedText';
export { StyledNestedText } from './StyledNestedText';
export { NonAccessibleText, Text, type TextProps } from './Text';
export { TextTimer, type TextTimerHandle } from './TextTimer';
export { type FontWeight, getFontFamilyFromWeight } from './typeface';
