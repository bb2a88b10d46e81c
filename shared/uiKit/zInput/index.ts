export { useInputFocusAfterTransition } from './useInputFocusAfterTransition';
export { ZInput, type ZInputProps } from './ZInput';
export { TEXT_INPUT_MAX_HEIGHT, ZTextInput, type ZTextInputProps } from './ZTextInput';
