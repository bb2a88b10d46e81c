export { NonAccessibleText, Text, type TextProps } from './Text';
export { type FontWeight, getFontFamilyFromWeight } from './typeface';
