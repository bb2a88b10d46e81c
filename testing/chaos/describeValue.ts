/** What a record's column holds, in a word: files by their names, which may have come in any order. */
export const describeValue = (value: unknown): string =>
  Array.isArray(value)
    ? value
        .map(({ original }) => original.filename)
        .sort()
        .join()
    : String(value);
