export {
  KeyboardAwareScrollViewContext,
  KeyboardAwareScrollViewContextNoopProvider,
  useKeyboardAwareScrollViewContext,
} from './context';
export {
  KeyboardAndHeaderAwareScrollView,
  KeyboardAwareFlatList,
  KeyboardAwareScrollView,
} from './KeyboardAwareScrollView';
