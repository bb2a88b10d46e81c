/** Turns what was typed into an identifier, letter by letter, so that nobody has to read the rules first. */
export const cleanValue = (text: string): string =>
  text
    .toLowerCase()
    .replace(/[^a-z0-9-]/g, '-')
    .replace('--', '-');

const MINIMUM_LENGTH = 3;

/** The keys of the texts that say what is wrong with a workspace's name. */
export function findBrokenNameRules(name: string): readonly string[] {
  if (name.length < MINIMUM_LENGTH) return ['newWorkspace.validation.nameTooShort'];
  return [
    ...(name.toLocaleLowerCase() === name ? [] : ['newWorkspace.validation.nameNotLowerCase']),
    ...(/^[a-z0-9-]+$/.test(name) ? [] : ['newWorkspace.validation.nameInvalidCharacters']),
    ...(/^[a-z0-9](.+)?[a-z0-9]$/.test(name) ? [] : ['newWorkspace.validation.nameInvalidStartEnd']),
  ];
}
