export { fontFamilies } from './look';
export { Text } from './Text';
