export {
  KeyboardAwareScrollViewContext,
  KeyboardAwareScrollViewContextNoopProvider,
  useKeyboardAwareScrollViewContext,
} from './context';
export { KeyboardAwareScrollView } from './KeyboardAwareScrollView';
