const languages = ['en', 'fr', 'it', 'de', 'es'] as const;

/** Those in which the back end writes to people. */
export type Language = (typeof languages)[number];

/** From a language tag as clients send it ("fr", "de-CH"). */
export function readLanguage(tag: string | null | undefined): Language {
  const start = tag?.slice(0, 2).toLowerCase();
  return languages.find((language) => language === start) ?? 'en';
}
