import { useTranslation } from 'react-i18next';
import { type AvailableLanguage, getFallbackLanguage } from 'shared/core/localisation/languages';

/** Gives the value for the language that the texts are in. */
export function useLocalizedValueGetter<Value>(values: Readonly<Record<AvailableLanguage, Value>>): Value {
  const { i18n } = useTranslation();
  return values[getFallbackLanguage(i18n.language)];
}
