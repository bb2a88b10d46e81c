import { device } from 'platform/device';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ZInput } from 'shared/uiKit';
import { cleanValue } from './rules';

/**
 * Android's keyboards put back the suggestion they were about to make into a text that is rewritten under them. They
 * have none for passwords, and of this kind they show the letters.
 */
const withoutSuggestions =
  device.operatingSystem === 'android' && !device.isBrowser
    ? ({ secureTextEntry: true, keyboardType: 'visible-password' } as const)
    : {};

type LimitedInputProps = {
  defaultValue?: string;
  onChange: (name: string) => void;
  hasError: boolean;
  onSubmitEditing: () => void;
};

/** Takes nothing but what an identifier may hold. */
export function LimitedInput({ defaultValue = '', onChange, hasError, onSubmitEditing }: LimitedInputProps) {
  const { t } = useTranslation();
  const [text, setText] = useState(defaultValue);
  const change = (typed: string) => {
    const cleaned = cleanValue(typed);
    setText(cleaned);
    onChange(cleaned);
  };
  return (
    <ZInput
      label={t('newWorkspace.input')}
      value={text}
      onChangeText={change}
      error={hasError}
      autoFocus
      disableAutocomplete
      autoCapitalize="none"
      autoCorrect={false}
      returnKeyType="next"
      submitBehavior="submit"
      onSubmitEditing={onSubmitEditing}
      {...withoutSuggestions}
    />
  );
}
