import 'intl-pluralrules';
import i18next, { type InitOptions } from 'i18next';
import { initReactI18next } from 'react-i18next';
import { dateFormatter } from './dateFormatter';
import { toFormattingLocale } from './formattingLocale';
import { languageDetector } from './languageDetector';
import { getFallbackLanguages } from './languages';
import { LazyLoadingLocales } from './lazyLoadingLocales';
import { numberFormatter } from './numberFormatter';
import { placeholderFormatter } from './placeholderFormatter';

const i18nOptions: InitOptions = {
  debug: false,
  fallbackLng: getFallbackLanguages,
  // Whole sentences also come as keys: a colon in them is punctuation.
  nsSeparator: false,
  interpolation: { escapeValue: false },
  // A placeholder without a value stays as written, so that a later step can fill it.
  missingInterpolationHandler: (_text, match) => match[0],
  react: { useSuspense: false },
};

export const i18n = i18next;

/** Settles once the texts of the device's language are there. */
export const i18nReady: Promise<void> = i18n
  .use(initReactI18next)
  .use(languageDetector)
  .use(LazyLoadingLocales)
  .use(placeholderFormatter)
  .init(i18nOptions)
  .then(() => {
    const locale = toFormattingLocale(i18n.language);
    dateFormatter.setLocale(locale);
    numberFormatter.setLocale(locale);
  })
  .catch((error) => console.error('Translations could not be set up', error));
