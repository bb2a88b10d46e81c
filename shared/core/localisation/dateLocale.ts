/*
 * Loads the dayjs locales and plugins on import and maps language codes to dayjs locale names.
 * Codes match exactly or by language, so "fr-CA" gives "fr", while "pt-BR" or no code gives
 * "en-gb".
 */
import 'dayjs/locale/de';
import 'dayjs/locale/en-gb';
import 'dayjs/locale/es';
import 'dayjs/locale/fr';
import 'dayjs/locale/it';
import dayjs from 'dayjs';
import localizedFormat from 'dayjs/plugin/localizedFormat';
import relativeTime from 'dayjs/plugin/relativeTime';
import { type AvailableLanguage, availableLanguages, findClosestLanguage } from './languages';

dayjs.extend(localizedFormat);
dayjs.extend(relativeTime);

/**
 * American English needs no import, because dayjs has "en" built in.
 */
const dateLocales: Record<AvailableLanguage, string> = {
  'en-GB': 'en-gb',
  'en-US': 'en',
  'fr-FR': 'fr',
  'it-IT': 'it',
  'de-DE': 'de',
  'es-ES': 'es',
};

export function getDateLocale(language?: string): string {
  const closest = language && findClosestLanguage(availableLanguages, language);
  return closest ? dateLocales[closest] : 'en-gb';
}

/** Sets the locale in which dates are written everywhere. */
export function setMomentLocale(language?: string): void {
  dayjs.locale(getDateLocale(language));
}
