import type { AvailableLanguage } from './languages';

/** Groups of texts, nested; a key is the dotted path to a text. */
export type TranslationTable = { readonly [name: string]: string | TranslationTable };

type Resource = { load(): Promise<TranslationTable> };

const loadEnglish = async () => (await import('./tables/en.json')).default;

/** A table is built in memory only when its loader first runs. */
export const i18nResources: Readonly<Record<AvailableLanguage, Resource>> = {
  'en-GB': { load: loadEnglish },
  'en-US': { load: loadEnglish },
  'fr-FR': { load: async () => (await import('./tables/fr.json')).default },
  'it-IT': { load: async () => (await import('./tables/it.json')).default },
  'de-DE': { load: async () => (await import('./tables/de.json')).default },
  'es-ES': { load: async () => (await import('./tables/es.json')).default },
};
