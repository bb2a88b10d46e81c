export const availableLanguages = ['en-GB', 'en-US', 'fr-FR', 'it-IT', 'de-DE', 'es-ES'] as const;
export type AvailableLanguage = (typeof availableLanguages)[number];

export const DEFAULT_FALLBACK: AvailableLanguage = 'en-GB';

const primarySubtag = (code: string) => code.split('-', 1)[0]?.toLowerCase();

/** The code itself when listed, else the first of the list that shares its language. */
export function findClosestLanguage<Code extends string>(codes: readonly Code[], code: string): Code | undefined {
  return (
    codes.find((candidate) => candidate === code) ??
    codes.find((candidate) => primarySubtag(candidate) === primarySubtag(code))
  );
}

export function getFallbackLanguage(code?: string): AvailableLanguage {
  return (code && findClosestLanguage(availableLanguages, code)) || DEFAULT_FALLBACK;
}

/** In the form that the translation library takes: one code, or the ordered fallbacks of the given one. */
export function getFallbackLanguages(code?: string): string | Record<string, AvailableLanguage[]> {
  if (!code) return DEFAULT_FALLBACK;
  return { [code]: [...new Set([getFallbackLanguage(code), DEFAULT_FALLBACK])] };
}
