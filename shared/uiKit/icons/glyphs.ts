import selectionJson from './selection.json';

export { selectionJson };

/** The icons of the font. Names that come from stored data may be others. */
export type IconName = keyof typeof selectionJson;

/** The character that draws the icon in the font "icomoon", none for a name that the font lacks. */
export const getFontIcon = (name: IconName | (string & {})): string =>
  (selectionJson as Readonly<Record<string, string>>)[name] ?? '';
