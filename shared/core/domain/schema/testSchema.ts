/*
 * Builds small schema trees for tests from keys and a few overrides. Columns and sections are made
 * first and handed to the section or schema that holds them, which files them by key.
 */
import type { ColumnDefinition } from './columnTypes';
import type { FolderSchema, SchemaColumn, SchemaElement, SchemaSection } from './types';

/** Makers for tests. An element's name and place are those that its section gives it. */

export const makeColumn = (
  key: string,
  definition: ColumnDefinition = { type: 'shortText' },
  more: Partial<Pick<SchemaColumn, 'name' | 'condition'>> = {},
): SchemaColumn => ({
  elementType: 'column',
  key,
  reportKey: key,
  index: 0,
  name: key,
  isOptimistic: false,
  ...more,
  ...definition,
});

/**
 * Each element is copied with its place in the list as `index`, replacing the 0 it was made with.
 * Of two elements with the same key, the later one wins.
 */
export const makeSection = (key: string, elements: readonly SchemaElement[]): SchemaSection => ({
  elementType: 'section',
  key,
  reportKey: key,
  index: 0,
  name: key,
  color: '#DEE8F7',
  elements: Object.fromEntries(elements.map((element, index) => [element.key, { ...element, index }])),
});

/**
 * `more` comes last and can replace any default, even the `rootSection` built from `elements`.
 */
export const makeFolderSchema = (
  elements: readonly SchemaElement[],
  more: Partial<FolderSchema> = {},
): FolderSchema => ({
  id: 'schema',
  collection: 'folder',
  type: 'custom',
  poolId: 'pool',
  name: 'Visit',
  description: '',
  icon: 'flag',
  color: '#000000',
  index: 0,
  autoIncrement: 41,
  defaultVisibility: 'visible',
  rootSection: makeSection('root', elements),
  updatedAt: new Date('2024-05-01T08:00:00Z'),
  ...more,
});
