/*
 * Types the calls that add, edit, delete and render schema templates, which hold a name and a list
 * of `modifiers`, each a set of inputs by column key.
 */
import type { RawPropertyInputs } from './value';

export type SchemaTemplateCalls = {
  addSchemaTemplate: {
    payload: { schemaId: string; name: string; modifiers: readonly RawPropertyInputs[] };
    answer: undefined;
  };
  deleteSchemaTemplate: { payload: { id: string }; answer: undefined };
  editSchemaTemplate: {
    /**
     * Has no `schemaId`, so an edit can't name another schema.
     */
    payload: { id: string; name?: string; modifiers?: readonly RawPropertyInputs[] };
    answer: undefined;
  };
  /** The records that the template would make now. Nothing is stored. */
  renderSchemaTemplate: {
    payload: { id: string };
    answer: readonly { schemaId: string; properties: RawPropertyInputs }[];
  };
};
