export {
  KeyboardAwareScrollViewContext,
  KeyboardAwareScrollViewContextNoopProvider,
  useKeyboardAwareScrollViewContext,
} from './context';
export { KeyboardAwareFrame } from './KeyboardAwareFrame';
export {
  KeyboardAndHeaderAwareScrollView,
  KeyboardAwareFlatList,
  KeyboardAwareScrollView,
} from './KeyboardAwareScrollView';
