import { availableLanguages, findClosestLanguage } from './languages';

export const DEFAULT_FORMATTING_LOCALE = 'fr-FR';

export const toFormattingLocale = (language: string) =>
  findClosestLanguage(availableLanguages, language) ?? DEFAULT_FORMATTING_LOCALE;

/** A code that the platform refuses ("de_DE") would make every number and date on the screen fail. */
export function toAcceptedLocale(locale?: string): string | undefined {
  if (locale === undefined) return undefined;
  try {
    Intl.getCanonicalLocales(locale);
    return locale;
  } catch {
    return toFormattingLocale(locale.replaceAll('_', '-'));
  }
}
