export {
  KeyboardAwareScrollViewContext,
  KeyboardAwareScrollViewContextNoopProvider,
  useKeyboardAwareScrollViewContext,
} from './context';
