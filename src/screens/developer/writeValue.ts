/** As JSON, in one line unless it's for reading. */
export const writeValue = (value: unknown, { indented = false } = {}): string =>
  JSON.stringify(value, null, indented ? 2 : 0) ?? 'none';
