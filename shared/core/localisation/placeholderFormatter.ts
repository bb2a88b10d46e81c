import dayjs from 'dayjs';
import type { FormatterModule } from 'i18next';

/** Writes the date of "{{lastFailedAt, LLLL}}" with the pattern after the comma; other values go in as they are. */
export const placeholderFormatter: FormatterModule = {
  type: 'formatter',
  init: () => undefined,
  add: () => undefined,
  addCached: () => undefined,
  format: (value, pattern) => (value instanceof Date && pattern ? dayjs(value).format(pattern) : value),
};
