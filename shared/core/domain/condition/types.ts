import type { ModularRecordProperty } from '../record/types';

export type CompositeCondition = { type: 'composite'; operator: 'and' | 'or'; conditions: Condition[] };

/** When a section or a column shows, a workflow runs, or a view lists a record. */
export type Condition =
  | CompositeCondition
  /** Still being written. */
  | { type: 'draft' }
  /** On a value of the record, the couple comparing it with another value. */
  | { type: 'standalone-record'; columnKey: string; predicate: string }
  | { type: 'couple-record'; columnKey: string; predicate: string; value: ModularRecordProperty }
  /** On what surrounds the record: its room. */
  | { type: 'metadata'; predicate: string; value?: ModularRecordProperty }
  | { type: 'standalone-metadata'; predicate: string };
