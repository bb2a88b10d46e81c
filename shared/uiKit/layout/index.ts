export { ActionGroup, actionGroupStyleObject } from './ActionGroup';
export { Box } from './Box';
export { Callout } from './Callout';
export { HideWhenKeyboard } from './HideWhenKeyboard';
export { Identity } from './Identity';
export { KeyboardAvoidingView } from './KeyboardAvoidingView';
export { ListCell } from './ListCell';
export { PaddedSafeAreaView } from './PaddedSafeAreaView';
export { SlidePanel } from './SlidePanel';
