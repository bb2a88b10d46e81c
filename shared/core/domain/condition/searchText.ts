/** Letters that don't come apart into a basic one and a mark. */
const plainLetters: Readonly<Record<string, string>> = {
  ß: 'ss',
  æ: 'ae',
  ð: 'd',
  ø: 'o',
  þ: 'th',
  đ: 'd',
  ħ: 'h',
  ı: 'i',
  ĳ: 'ij',
  ĸ: 'k',
  ŀ: 'l',
  ł: 'l',
  ŉ: "'n",
  ŋ: 'n',
  œ: 'oe',
  ŧ: 't',
  ſ: 's',
};

function toBasicLetters(letter: string): string {
  const small = letter.toLowerCase();
  const plain = plainLetters[small];
  if (!plain) return letter.normalize('NFD').charAt(0);
  return letter === small ? plain : plain.charAt(0).toUpperCase() + plain.slice(1);
}

/** "Éclair" without its accent, and "Œuvre" with two letters in place of one. */
export const removeDiacritics = (text: string): string =>
  text.replace(/[\u00c0-\u017f]/g, toBasicLetters).replace(/[\u0300-\u036f]/g, '');

/** Searches compare texts in this form: "Cœur Éclairé" is found by "coeur e". */
export const normalizeTextForSearch = (text?: string | null): string => removeDiacritics((text ?? '').toLowerCase());

/** What is looked for, in the same form. Phones put a blank behind each word that they complete: it is no part of it. */
export const normalizeSoughtText = (typed?: string | null): string => normalizeTextForSearch(typed).trim();

/** The longest stretch without markup tags and "{{placeholders}}": what a text surely shows, whatever it is given. */
export const longuestNonTemplatedText = (text: string): string =>
  text.split(/<.*?>|\{\{.*?\}\}/).reduce((longest, piece) => (piece.length > longest.length ? piece : longest), '');
