export { ActionGroup, actionGroupStyleObject } from './ActionGroup';
export { Box } from './Box';
export { Callout } from './Callout';
export { HideWhenKeyboard } from './HideWhenKeyboard';
export { Identity } from './Identity';
export { KeyboardAvoidingView } from './KeyboardAvoidingView';
export { PaddedSafeAreaView } from './PaddedSafeAreaView';
export { SlidePanel } from './SlidePanel';
