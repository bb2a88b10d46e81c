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

/** Searches compare texts in this form: "Cœur Éclairé" is found by "coeur e". */
export const normalizeTextForSearch = (text?: string | null): string =>
  (text ?? '')
    .toLowerCase()
    .replace(/[ß-ſ]/g, (letter) => plainLetters[letter] ?? letter.normalize('NFD').charAt(0))
    .replace(/[\u0300-\u036f]/g, '');

/** What is looked for, in the same form. Phones put a blank behind each word that they complete: it is no part of it. */
export const normalizeSoughtText = (typed?: string | null): string => normalizeTextForSearch(typed).trim();

/** The longest stretch without markup tags and "{{placeholders}}": what a text surely shows, whatever it is given. */
export const longuestNonTemplatedText = (text: string): string =>
  text.split(/<.*?>|\{\{.*?\}\}/).reduce((longest, piece) => (piece.length > longest.length ? piece : longest), '');
