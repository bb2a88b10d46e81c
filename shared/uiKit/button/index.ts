export { Button, type ButtonProps, ButtonSize } from './Button';
export { ButtonType, type ButtonVariant, generateButtonStyle } from './buttonColors';
