export { getFontIcon, type IconName, selectionJson } from './glyphs';
export { Icon, IconAsText, type IconAsTextProps, type IconProps } from './Icon';
