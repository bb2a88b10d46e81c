/*
 * Hands i18next its translation tables, each loaded on first request and then kept in memory. A
 * code without its own table gets that of its closest language, or else British English.
 */
import 'intl-pluralrules';
import type { BackendModule } from 'i18next';
import { untilLoaded } from '../runtime/untilLoaded';
import { type AvailableLanguage, getFallbackLanguage } from './languages';
import { i18nResources, type TranslationTable } from './resources';

const tables = new Map<string, TranslationTable>();

const isAvailable = (code: string): code is AvailableLanguage => code in i18nResources;

/** Gives the translation library one language's table at a time, under whatever code it asks for. */
export const LazyLoadingLocales: BackendModule = {
  type: 'backend',
  init: () => undefined,
  read(language, _namespace, callback) {
    const known = tables.get(language);
    if (known) return callback(null, known);
    const { load } = i18nResources[isAvailable(language) ? language : getFallbackLanguage(language)];
    untilLoaded(load).then(
      (table) => {
        // Kept under the code requested: "fr-CA" holds the "fr-FR" table. Failures aren't kept, so
        // a later read can load again.
        tables.set(language, table);
        callback(null, table);
      },
      (error) => callback(error, false),
    );
  },
};
