import { dismissNativeKeyboard } from 'shared/uiKit/hooks';
import { ZInput, type ZInputProps } from 'shared/uiKit/zInput';

/** Looks like a field, but a press opens the caller's list of countries in place of the keyboard. */
export const ZCodeInput = ({ onFocus, ...props }: ZInputProps) => (
  <ZInput
    {...props}
    showSoftInputOnFocus={false}
    onFocus={(event) => {
      // The keyboard of the field beside it would stay. Without the focus, the next press is told of again.
      dismissNativeKeyboard();
      onFocus?.(event);
    }}
  />
);
