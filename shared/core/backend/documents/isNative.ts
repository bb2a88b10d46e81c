export { isNative } from '../../runtime/isNative';
