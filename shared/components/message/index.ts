export * from './rules';
export {
  getMaxRatioOfMessage,
  getMaxWidthOfMessage,
  styles as messageStyles,
  useMessageStyles,
} from './styles';
export { useMessageDate } from './useMessageDate';
