import { normalizeTextForSearch } from 'shared/core/domain/condition';
import type { AiDirectoryCategory } from 'shared/core/domain/pool';

/** Letters of other scripts stay: two names would be the same without them. */
const MARKS = /[^a-z0-9\u0370-\u1fff\u3040-\uffff]/g;

/** "Études & Plans" and "etudes - plans" name one folder. */
const toComparableName = (name: string) => normalizeTextForSearch(name).replace(MARKS, ' ').trim();

/** The categories of which the room has no folder yet. */
export function getOfferedCategories(
  categories: readonly AiDirectoryCategory[],
  directories: readonly { name: string }[],
): readonly AiDirectoryCategory[] {
  const taken = new Set(directories.map(({ name }) => toComparableName(name)));
  return categories.filter(({ name }) => !taken.has(toComparableName(name)));
}
