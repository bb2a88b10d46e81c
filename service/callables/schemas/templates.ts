/*
 * Keeps templates, which are named lists of property sets for one schema, and hands them out as
 * input for new records. Adding, changing and deleting need the right to edit schemas, while
 * rendering needs the right to create records. The pool for these checks comes from the stored
 * schema or template and not from the payload, so the document has to be read before the right can
 * be checked.
 */
import type { RawSchemaTemplate, Stored } from 'shared/core/backend/raw';
import type { SchemaTemplateCalls } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import { notFound } from '../../http/refusal';
import { documentId, listOf, shortText } from '../payloads';
import { type PropertyInputs, propertyInputs, toStoredProperty } from '../recordProperties';
import { requireGranted } from '../rights';
import { serve } from '../serve';
import type { CallContext } from '../types';

type Template = Stored<RawSchemaTemplate>;

/**
 * Named like the payload keys, so that the objects below can use the shorthand. Inside run, the
 * same names stand for the received values.
 */
const id = documentId;
const modifiers = listOf(propertyInputs);

/**
 * Checks only that the template exists; rights are left to the callers, which need its poolId for
 * that.
 */
function findTemplate({ documents }: CallContext, templateId: string): Template {
  const template = documents.collection('schemaTemplates').get(templateId)?.fields;
  if (!template) throw notFound('Template');
  return template;
}

/** Without who wrote them: each record will have an author of its own. */
const toStoredModifiers = ({ now, user }: CallContext, given: readonly PropertyInputs[]) =>
  given.map((inputs) => {
    const author = { userId: user.userId, at: now };
    const values = Object.entries(inputs).map(([key, input]) => {
      // toStoredProperty takes an author, but only these two fields of its result are kept.
      const { columnType, value } = toStoredProperty(input, author);
      return [key, { columnType, value }];
    });
    return Object.fromEntries(values) as Template['modifiers'][number];
  });

/** The calls on sets of records that are made in one go. */
export const schemaTemplateCallables = serve<keyof SchemaTemplateCalls>({
  addSchemaTemplate: {
    payload: z.object({ schemaId: id, name: shortText, modifiers }),
    run(context, { schemaId, name, modifiers }) {
      const schema = context.documents.collection('schemas-projection-48').get(schemaId)?.fields;
      // A missing schema and one of another collection get the same refusal.
      if (schema?.collection !== 'folder') throw notFound('Schema');
      const { poolId } = schema;
      requireGranted(context, poolId, 'Schema.edit');
      const template = { poolId, schemaId, name, modifiers: toStoredModifiers(context, modifiers) };
      context.documents.collection('schemaTemplates').set(context.createId(), template);
    },
  },

  editSchemaTemplate: {
    payload: z.object({ id, name: shortText.optional(), modifiers: modifiers.optional() }),
    run(context, { id, name, modifiers }) {
      requireGranted(context, findTemplate(context, id).poolId, 'Schema.edit');
      // Fields that were left out are not passed to the update. An empty list of modifiers still
      // counts as given, because an empty array is truthy.
      context.documents.collection('schemaTemplates').update(id, {
        ...(name !== undefined && { name }),
        ...(modifiers && { modifiers: toStoredModifiers(context, modifiers) }),
      });
    },
  },

  deleteSchemaTemplate: {
    payload: z.object({ id }),
    run(context, { id }) {
      const template = context.documents.collection('schemaTemplates').get(id)?.fields;
      // Deleting a template that is already gone succeeds, so a repeated call does no harm,
      // whereas editing or rendering it is refused.
      if (!template) return;
      requireGranted(context, template.poolId, 'Schema.edit');
      context.documents.collection('schemaTemplates').delete(id);
    },
  },

  renderSchemaTemplate: {
    payload: z.object({ id }),
    run(context, { id }) {
      const { poolId, schemaId, modifiers } = findTemplate(context, id);
      requireGranted(context, poolId, 'Record.create');
      // Nothing is written here: the caller receives one entry per property set, each with the
      // schema it belongs to.
      return modifiers.map((properties) => ({ schemaId, properties }));
    },
  },
});
