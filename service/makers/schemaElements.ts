/*
 * Builds the parts of a schema: columns, sections that hold them, and the choices of select
 * columns. A column starts at index 0 and gets its real place when section wraps it, with
 * rootSection as the outermost wrapper. Sections may hold other sections, and columnsOf walks that
 * tree back into a flat list, relying on the indexes that section gave.
 */
import type {
  RawColumn,
  RawColumnDefinition,
  RawSchemaElement,
  RawSection,
  RawSelectOption,
  Stored,
} from 'shared/core/backend/raw';

export type Column = Stored<RawColumn>;
export type Section = Stored<RawSection>;
export type SchemaElement = Stored<RawSchemaElement>;

/** The colours that the app offers for sections and choices. */
export const colors = {
  red: '#EC5F4F',
  orange: '#E9824F',
  yellow: '#F1CB46',
  green: '#4FAA9F',
  blue: '#3A83F7',
  brown: '#863B10',
  silver: '#CBCBCD',
  grey: '#84848B',
} as const;

/**
 * Colours are given by name, so the compiler refuses one that is not in the list above.
 */
export type Choices = Readonly<Record<string, readonly [label: string, color: keyof typeof colors]>>;

/** A column of a schema. Its section gives it its place. */
export function column(
  key: string,
  name: string,
  definition: Stored<RawColumnDefinition>,
  more: Partial<Column> = {},
): Column {
  // The index is a placeholder that section overwrites. The last argument can replace any of the
  // other properties, such as a reportKey that should differ from the key.
  return { elementType: 'column', key, reportKey: key, index: 0, name, definition, ...more };
}

export function section(
  key: string,
  name: string,
  elements: readonly SchemaElement[],
  more: Partial<Section> = {},
): Section {
  // Each element is copied with its position, so those passed in stay unchanged and can be used
  // again. They end up in an object by key: of two with the same key in one section, only the
  // later remains.
  const placed = elements.map((element, index) => [element.key, { ...element, index }] as const);
  return {
    elementType: 'section',
    key,
    reportKey: key,
    index: 0,
    name,
    color: colors.silver,
    elements: Object.fromEntries(placed),
    ...more,
  };
}

export const rootSection = (elements: readonly SchemaElement[]) => section('root', '', elements);

/**
 * The order of the keys becomes the index: low and high below give Low in #4FAA9F with index 0 and
 * High in #EC5F4F with index 1.
 */
export function options(choices: Choices) {
  return Object.fromEntries(
    Object.entries(choices).map(([key, [label, color]], index): [string, RawSelectOption] => [
      key,
      { label, color: colors[color], index },
    ]),
  );
}

export const titleColumn = (name = 'Title', definition: Stored<RawColumnDefinition> = { type: 'shortText' }) =>
  column('title', name, definition, { nonDeletable: true });

/** Every column that a section holds, at any depth, in the order of the screen. */
export function columnsOf(element: SchemaElement): Column[] {
  // Ends the recursion: a column stands for itself.
  if (element.elementType === 'column') return [element];
  // An object lists keys that look like whole numbers first, so its own order cannot be relied on
  // and the index decides. Indexes compare siblings only; a section's columns appear where the
  // section stands. In everyColumn, done and signature come between files and createdBy.
  return Object.values(element.elements)
    .sort((a, b) => a.index - b.index)
    .flatMap(columnsOf);
}

/**
 * Without as const the colour names would widen to plain strings and no longer fit Choices.
 */
const priorities = { low: ['Low', 'green'], high: ['High', 'red'] } as const;

/** One column of every kind, in two sections of which the second can be locked. */
export const everyColumn = (): SchemaElement[] => [
  titleColumn(),
  column('number', 'Number', { type: 'number', symbol: 'm²' }),
  column('currency', 'Cost', { type: 'currency' }),
  column('date', 'Date', { type: 'date', displayTime: true }),
  column('place', 'Place', { type: 'geolocation' }),
  column('longText', 'Notes', { type: 'longText' }),
  column('single', 'Priority', {
    type: 'select',
    allowColor: true,
    allowMultiple: false,
    options: options(priorities),
  }),
  column('multiple', 'Trades', { type: 'select', allowMultiple: true, options: options(priorities) }),
  column('users', 'Assigned to', { type: 'user', allowMultiple: true }),
  column('photos', 'Photos', { type: 'attachment', mode: 'gallery', photoQualityHD: false }),
  column('files', 'Files', { type: 'attachment', mode: 'list', photoQualityHD: false }),
  section('approval', 'Approval', [
    column('done', 'Done', { type: 'checkbox', isLockingSection: true }),
    column('signature', 'Signature', { type: 'signature' }),
  ]),
  column('createdBy', 'Created by', { type: 'user', automation: { behavior: 'createdBy' } }),
  column('createdAt', 'Created on', { type: 'date', automation: { behavior: 'createdAt' } }),
];
