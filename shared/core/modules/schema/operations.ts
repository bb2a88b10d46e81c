/*
 * Turns each change a user makes to a schema into an operation with two halves. The `expected`
 * half edits the stored schema in place so that the change shows at once, and the `mutate` half
 * sends the matching request. Both get the same payload, whose `id` is the schema's, but they
 * often read different fields of it, so a new field may have to be handled in both. Deletion has
 * no `expected` half here. Requests that can exceed the column limit pass through one helper that
 * makes the refusal readable.
 */
import { Api } from '../../backend/api';
import { HttpError } from '../../backend/errors';
import type { CompositeCondition } from '../../domain/condition/types';
import {
  type ColumnDefinition,
  type ElementPlacement,
  type FolderSchema,
  reorderElement,
  type Schema,
  type SchemaColumn,
  type SchemaSection,
  ZSchemaUtils,
} from '../../domain/schema';
import { i18n } from '../../localisation';
import { DeleteOneOperationBuilder, EditOneOperationBuilder } from '../../offline/builders';
import { ExplainedError } from '../../offline/errorStrategy';
import { getStore } from '../../runtime/store';
import { SchemaStateActions } from './actions';
import * as Edits from './optimisticEdits';

type WithId = { id: string };

/**
 * Swaps the back end's refusal for an error with a translated message and keeps the original as
 * its `cause`; other errors pass through unchanged. The `await` inside the `try` is needed:
 * returning the bare promise would let a rejection slip past the `catch`.
 */
async function explainTooManyColumns<Answer>(answer: Promise<Answer>): Promise<Answer> {
  try {
    return await answer;
  } catch (error) {
    if (!HttpError.isHttpErrorWithCode(error, 'MaxColumnCountExceededError')) throw error;
    throw new ExplainedError(i18n.t('formBuilder.schema.error.maxColumnCountExceeded'), { cause: error });
  }
}

export const renameOperation = EditOneOperationBuilder.create<Schema>()
  .payload<WithId & { name: string }>()
  .expected(Edits.optimisticSchemaRename)
  .mutate(({ id, name }) => Api.editSchema({ schemaId: id, name }));

/** The numbering of the titles only shows here: what keeps it is the title column's definition, an edit of its own. */
export const editMetadataOperation = EditOneOperationBuilder.create<Schema>()
  .payload<WithId & Edits.MetadataEdition>()
  .expected(Edits.optimisticSchemaEditMetadata)
  .mutate(({ id, name, icon, display }) =>
    Api.editSchema({ schemaId: id, name, icon, roomCardDisplayColumns: display }),
  );

export const setDefaultVisibilityOperation = EditOneOperationBuilder.create<Schema>()
  .payload<WithId & { defaultVisibility: FolderSchema['defaultVisibility'] }>()
  .expected((schema, { defaultVisibility }) => {
    // The check narrows the union to the kind of schema that has this field, so a room schema
    // keeps its local state. It guards the local edit only; `mutate` has no such check.
    if (schema.collection === 'folder') schema.defaultVisibility = defaultVisibility;
  })
  .mutate(({ id, defaultVisibility }) => Api.setSchemaDefaultVisibility({ schemaId: id, defaultVisibility }));

/**
 * Stores a key, not a column. `selectSchemaHighlightedColumn` resolves it later, and a key that
 * doesn't lead to a checkbox column reads as no highlighted column.
 */
export const setHighlightedCheckboxOperation = EditOneOperationBuilder.create<Schema>()
  .payload<WithId & { columnKey: string }>()
  .expected((schema, { columnKey }) => {
    if (schema.collection === 'folder') schema.highlightedCheckbox = columnKey;
  })
  .mutate(({ id, columnKey }) => Api.setPoolSchemaHighlightedCheckbox({ schemaId: id, columnKey }));

/**
 * Two ids meet here: the payload's is the schema to delete, while the second argument's is the id
 * of the request itself. Swapping them would still compile, since both go into one object of named
 * ids.
 */
export const deleteOperation = DeleteOneOperationBuilder.create()
  .payload()
  .mutate(({ id }, { id: requestId }) => Api.deleteSchema({ requestId, schemaId: id }));

/**
 * The place is given twice: the local edit goes by `placement`, the request by `index`. Callers
 * have to make both mean the same spot, or the section would show in one place and be requested in
 * another. The request takes only the name from `section` and puts it under the root.
 */
export const addSectionOperation = EditOneOperationBuilder.create<Schema>()
  .payload<WithId & { section: SchemaSection; placement: ElementPlacement; index: number }>()
  .expected(Edits.optimisticSchemaAddSection)
  .mutate(({ id, section: { name }, index }) =>
    explainTooManyColumns(Api.addSchemaSection({ schemaId: id, index, name, parentSectionKey: 'root' })),
  );

export const editSectionOperation = EditOneOperationBuilder.create<Schema>()
  .payload<WithId & Edits.SectionEdition>()
  .expected(Edits.optimisticSchemaEditSection)
  .mutate(({ id, key, edits }) => Api.editSchemaSection({ schemaId: id, key, edits }));

export const addColumnOperation = EditOneOperationBuilder.create<Schema>()
  .payload<WithId & { column: SchemaColumn; containerKey: string; placement: ElementPlacement; index: number }>()
  .expected(Edits.optimisticSchemaAddColumn)
  .mutate(async ({ id: schemaId, column, containerKey, index }) => {
    // Awaited before the dispatch below, so a refused column throws here and no created key is
    // ever announced for it.
    const { columnKey, updatedAt } = await explainTooManyColumns(
      Api.addSchemaColumn({ schemaId, column: { name: column.name, index, definition: column, containerKey } }),
    );
    // The builder opens the new column, whose key only the back end knows.
    getStore().dispatch(SchemaStateActions.setCreatedKey({ schemaId, columnKey }));
    // The new key has already gone to the store, so the operation itself answers with the time of
    // the update alone.
    return { updatedAt };
  });

export const renameColumnOperation = EditOneOperationBuilder.create<Schema>()
  .payload<WithId & { columnKey: string; name: string }>()
  .expected(Edits.optimisticSchemaRenameColumn)
  .mutate(({ id, columnKey, name }) => Api.editSchemaColumn({ schemaId: id, columnKey, column: { name } }));

/**
 * Uses the same request as renaming, but sends only `definition`, just as renaming sends only
 * `name`. Neither edit carries a possibly outdated copy of the other's part.
 */
export const editColumnDefinitionOperation = EditOneOperationBuilder.create<Schema>()
  .payload<WithId & { columnKey: string; definition: ColumnDefinition }>()
  .expected(Edits.optimisticSchemaEditColumnDefinition)
  .mutate(({ id, columnKey, definition }) => Api.editSchemaColumn({ schemaId: id, columnKey, column: { definition } }));

export const deleteColumnOperation = EditOneOperationBuilder.create<Schema>()
  .payload<WithId & { columnKey: string }>()
  .expected(Edits.optimisticSchemaDeleteColumn)
  .mutate(({ id, columnKey }) => Api.deleteSchemaColumn({ schemaId: id, columnKey }));

export const reorderElementOperation = EditOneOperationBuilder.create<Schema>()
  .payload<WithId & { targetKey: string; sectionKey: string; afterKey?: string }>()
  .expected(reorderElement)
  .mutate(({ id, targetKey, sectionKey, afterKey }) =>
    Api.moveSchemaElement({ schemaId: id, targetKey, afterKey, sectionKey }),
  );

/**
 * Only the source's key is sent. The key that the local copy bears in the meantime, the source's
 * with an underscore added, stays on the device.
 */
export const duplicateElementOperation = EditOneOperationBuilder.create<Schema>()
  .payload<WithId & { key: string }>()
  .expected(Edits.optimisticDuplicateSchemaElement)
  .mutate(({ id, key }) => explainTooManyColumns(Api.duplicateElement({ schemaId: id, key })));

/** Without a condition, the element always shows. */
export const editConditionOperation = EditOneOperationBuilder.create<Schema>()
  .payload<WithId & { key: string; condition?: CompositeCondition }>()
  .expected(({ rootSection }, { key, condition }) => {
    const element = ZSchemaUtils.findElement(rootSection, key);
    // Assigning `undefined` is how a condition is taken away, so the absent value must not be
    // skipped here.
    if (element) element.condition = condition;
  })
  .mutate(({ id, key, condition }) => Api.editElementCondition({ schemaId: id, key, condition }));
