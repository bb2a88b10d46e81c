import { useEffect, useState } from 'react';
import { dismissNativeKeyboard } from '../hooks';
import { keyboard } from '../phone/keyboard';

/** Takes the keyboard away from the field behind the sheet, not from one in the sheet that asks for it at once. */
export function useDismissKeyboardBehind(): void {
  const [fieldBehind] = useState(keyboard.getFocusedField);
  useEffect(() => {
    if (keyboard.getFocusedField() === fieldBehind) dismissNativeKeyboard();
  }, [fieldBehind]);
}
