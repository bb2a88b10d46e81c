import type { RawCompositeCondition } from '../condition';
import type { RawColumnDefinition, RawDefaultVisibility } from '../schema';
import type { RawUpdateTime } from './value';

/** `key` is a section's or a column's. */
type ElementReference = { schemaId: string; key: string };

type SchemaVisibility = { roomId: string; schemaId: string };

/** A file that the client has put into the user's own space of the file storage. */
type UserFile = { filename: string; storagePath: string };

export type SchemaCalls = {
  addSchemaColumn: {
    payload: {
      schemaId: string;
      column: { name: string; index: number; definition: RawColumnDefinition; containerKey: string };
    };
    answer: RawUpdateTime & { columnKey: string };
  };
  addSchemaSection: {
    payload: { schemaId: string; index: number; name: string; parentSectionKey: string };
    answer: RawUpdateTime & { key: string };
  };
  deleteSchema: { payload: { requestId: string; schemaId: string }; answer: undefined };
  /** Deletes sections as well. */
  deleteSchemaColumn: { payload: { schemaId: string; columnKey: string }; answer: RawUpdateTime };
  duplicateElement: { payload: ElementReference; answer: RawUpdateTime };
  /** Without a condition, removes the one there is. */
  editElementCondition: {
    payload: ElementReference & { condition?: RawCompositeCondition };
    answer: RawUpdateTime;
  };
  editSchema: {
    payload: { schemaId: string; name?: string; icon?: string; roomCardDisplayColumns?: readonly string[] };
    answer: RawUpdateTime;
  };
  editSchemaColumn: {
    payload: {
      schemaId: string;
      columnKey: string;
      column: { name?: string; reportKey?: string; definition?: RawColumnDefinition };
    };
    answer: RawUpdateTime;
  };
  /** Null removes the file, an absent member leaves it. */
  editSchemaElementDescription: {
    payload: {
      schemaId: string;
      elementKey: string;
      text?: string;
      image?: UserFile | null;
      document?: UserFile | null;
    };
    answer: RawUpdateTime;
  };
  editSchemaSection: { payload: ElementReference & { name?: string; color?: string }; answer: RawUpdateTime };
  hideSchemaForRoom: { payload: SchemaVisibility; answer: RawUpdateTime };
  /** Without an element to come after, the element becomes the first of the section. */
  moveSchemaElement: {
    payload: { schemaId: string; targetKey: string; afterKey?: string; sectionKey: string };
    answer: RawUpdateTime;
  };
  reorderSchema: { payload: readonly { schemaId: string; index: number }[]; answer: undefined };
  /** The checkbox that tells whether a record is done. */
  setPoolSchemaHighlightedCheckbox: { payload: { schemaId: string; columnKey: string }; answer: RawUpdateTime };
  setSchemaDefaultVisibility: {
    payload: { schemaId: string; defaultVisibility: RawDefaultVisibility };
    answer: RawUpdateTime;
  };
  showSchemaForRoom: { payload: SchemaVisibility; answer: RawUpdateTime };
};
