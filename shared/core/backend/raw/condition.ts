import type { RawPropertyInput } from './property';

export type RawCompositeCondition = {
  type: 'composite';
  operator: 'and' | 'or';
  conditions: readonly RawCondition[];
};

/** When a section, a column, a workflow or a row of a view applies. */
export type RawCondition =
  | RawCompositeCondition
  | { type: 'standalone-record'; columnKey: string; predicate: string }
  | { type: 'couple-record'; columnKey: string; predicate: string; value: RawPropertyInput }
  | { type: 'metadata'; predicate: string; value?: RawPropertyInput }
  | { type: 'standalone-metadata'; predicate: string };
