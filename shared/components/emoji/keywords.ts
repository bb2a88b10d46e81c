import german from './tables/keywords.de.json';
import english from './tables/keywords.en.json';
import spanish from './tables/keywords.es.json';
import french from './tables/keywords.fr.json';
import italian from './tables/keywords.it.json';

/** By the emoji's characters. */
type Keywords = Readonly<Record<string, readonly string[] | undefined>>;

export const emojiListForLanguage: Readonly<Record<string, Keywords | undefined>> = {
  'en-GB': english,
  'en-US': english,
  'fr-FR': french,
  'it-IT': italian,
  'de-DE': german,
  'es-ES': spanish,
};

/** The words by which people who speak that language may look for an emoji. */
export const getLocalizedKeywordsForEmoji = (character: string, language: string): readonly string[] =>
  emojiListForLanguage[language]?.[character] ?? [];
