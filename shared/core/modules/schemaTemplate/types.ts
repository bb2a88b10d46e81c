import type { SchemaTemplate } from '../../domain/record/templates';

/** The template as somebody edits it. Without an id it's a new one. */
export type EditedSchemaTemplate = Omit<SchemaTemplate, 'id'> & { id?: string };

export type SchemaTemplateState = {
  /** By pool id: the ids of the pool's templates, in their order. */
  poolToSchemaTemplates: Readonly<Record<string, readonly string[]>>;
  /** By id, of all pools. */
  schemaTemplates: Readonly<Record<string, SchemaTemplate>>;
  edit?: EditedSchemaTemplate;
};

/** The part of the store's state that this domain's selectors read. */
export type SchemaTemplateSlice = { schemaTemplate: SchemaTemplateState };
