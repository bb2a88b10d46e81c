/*
 * Answers the calls on schemas: what a room offers, a schema's own settings, and the elements of
 * its tree. Each entry pairs a zod payload with a `run`, which checks what is particular to that
 * call and hands the rest to the editing helpers. Those load the schema, check the right to edit
 * it and write the result with `context.now`, so an entry needs no rights check of its own. Offers
 * and the deletion of a schema take other rights and make their checks here.
 */
import type { SchemaCalls } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import { idOf } from '../../documents/typedDocuments';
import { notFound, Refusal } from '../../http/refusal';
import { column, section } from '../../makers';
import { measureUploadedFiles, uploadFolderOfUser } from '../attachments';
import { documentId, listOf, longText, requestId, shortText, uploadedFile } from '../payloads';
import { requireGranted, requireRoom } from '../rights';
import { prepared, serve } from '../serve';
import type { CallContext } from '../types';
import { addElement, changeElement, changeSchema, deleteElement, duplicateElement, moveElement } from './editing';
import { elementsIn, findElement, toReportKey } from './elements';
import { condition, definition, toStoredCondition } from './payloads';

const schemaId = documentId;
const key = documentId;
const color = z.string().max(32);
const index = z.int().min(0);
/**
 * Null and a missing value mean different things here: null removes the stored file, a missing
 * value keeps it.
 */
const file = uploadedFile.nullish();

const noFolderSchema = () => new Refusal(400, 'NoFolderSchema');

/** Changes which schemas a room offers. One that has said nothing of it yet offered all of its pool. */
function changeOffer(context: CallContext, roomId: string, id: string, isOffered: boolean) {
  const { poolId } = requireRoom(context, roomId);
  // Both rights are needed in the pool of the room, whose id is looked up rather than taken from
  // the caller.
  requireGranted(context, poolId, 'Room.edit', 'Schema.view');
  const { collection } = context.documents;
  const schemas = collection('schemas-projection-48').find({ equal: { poolId, collection: 'folder' } });
  // Just the folder schemas of the room's own pool are listed, so an id from another pool or
  // collection counts as not found.
  const existing = schemas.map(idOf);
  if (!existing.includes(id)) throw notFound('Schema');
  const offers = collection('roomSchemaVisibilities-projection-41');
  // A room without a whitelist starts from the full list. With `a`, `b` and `c` in the pool,
  // hiding `b` stores `['a', 'c']`; from then on a schema added to the pool is not in this room's
  // whitelist until it is shown.
  const others = (offers.get(roomId)?.fields.whitelist ?? existing).filter((schemaId) => schemaId !== id);
  offers.set(roomId, { whitelist: isOffered ? [...others, id] : others, updatedAt: context.now });
  return { updatedAt: context.now };
}

/** With the templates that would make nothing any more. Its records stay stored, and no screen shows them. */
function deleteSchema({ documents, ...context }: CallContext, id: string): void {
  const schema = documents.collection('schemas-projection-48').get(id)?.fields;
  // Deleting twice succeeds quietly. There is no pool to check a right against once the schema is
  // gone.
  if (!schema) return;
  requireGranted({ documents, ...context }, schema.poolId, 'Schema.delete');
  // A room's schema is refused before any template is touched.
  if (schema.collection !== 'folder') throw noFolderSchema();
  for (const name of ['schemaTemplates', 'reportTemplates-projection-36'] as const) {
    const templates = documents.collection(name);
    for (const template of templates.find({ equal: { poolId: schema.poolId, schemaId: id } })) {
      templates.delete(idOf(template));
    }
  }
  documents.collection('schemas-projection-48').delete(id);
}

/** The calls on the forms that records are filled in by. */
export const schemaCallables = serve<keyof SchemaCalls>({
  showSchemaForRoom: {
    payload: z.object({ roomId: documentId, schemaId }),
    run: (context, { roomId, schemaId }) => changeOffer(context, roomId, schemaId, true),
  },

  hideSchemaForRoom: {
    payload: z.object({ roomId: documentId, schemaId }),
    run: (context, { roomId, schemaId }) => changeOffer(context, roomId, schemaId, false),
  },

  setSchemaDefaultVisibility: {
    payload: z.object({ schemaId, defaultVisibility: z.enum(['visible', 'hidden']) }),
    run: (context, { schemaId, defaultVisibility }) =>
      changeSchema(context, schemaId, ({ collection }) => {
        if (collection !== 'folder') throw noFolderSchema();
        return { defaultVisibility };
      }),
  },

  reorderSchema: {
    payload: listOf(z.object({ schemaId, index })),
    run(context, places) {
      // Rooms' schemas have no place among the others.
      for (const { schemaId, index } of places) {
        // A room's schema in the list gets no index, yet the call needs the right to edit it and
        // renews its `updatedAt`.
        changeSchema(context, schemaId, ({ collection }) => (collection === 'folder' ? { index } : {}));
      }
    },
  },

  editSchema: {
    payload: z.object({
      schemaId,
      name: shortText.optional(),
      icon: shortText.optional(),
      roomCardDisplayColumns: listOf(key).optional(),
    }),
    // A field left out stays as stored, since spreading `false` adds nothing. An icon for a room's
    // schema, or display columns for a folder's, is dropped without a refusal while the other
    // fields are still written.
    run: (context, { schemaId, name, icon, roomCardDisplayColumns }) =>
      changeSchema(context, schemaId, (schema) => ({
        ...(name !== undefined && { name }),
        ...(icon !== undefined && schema.collection === 'folder' && { icon }),
        ...(roomCardDisplayColumns && schema.collection === 'room' && { roomCardDisplayColumns }),
      })),
  },

  deleteSchema: {
    payload: z.object({ requestId, schemaId }),
    run: (context, { schemaId }) => deleteSchema(context, schemaId),
  },

  setPoolSchemaHighlightedCheckbox: {
    payload: z.object({ schemaId, columnKey: key }),
    run: (context, { schemaId, columnKey }) =>
      changeSchema(context, schemaId, ({ collection, rootSection }) => {
        // The search covers nested sections too, so the checkbox may lie at any depth.
        const found = findElement(rootSection, columnKey);
        if (collection !== 'folder') throw noFolderSchema();
        if (found?.elementType !== 'column' || found.definition.type !== 'checkbox') throw notFound('Checkbox');
        return { highlightedCheckbox: columnKey };
      }),
  },

  addSchemaColumn: {
    payload: z.object({
      schemaId,
      column: z.object({ name: shortText, index, definition, containerKey: key }),
    }),
    run(context, { schemaId, column: { name, index, definition, containerKey } }) {
      // The key is made up front because `addElement` answers with the time alone, and the caller
      // needs the key to address the new column.
      const columnKey = context.createId();
      // The report key is worked out on the tree as it was before the insertion, so the column
      // can't collide with itself. If `amount` is taken, a second column named "Amount" gets
      // `amount_2`.
      const make = (root: Parameters<typeof toReportKey>[0]) =>
        column(columnKey, name, definition, { reportKey: toReportKey(root, name) });
      return { columnKey, ...addElement(context, schemaId, containerKey, index, make) };
    },
  },

  addSchemaSection: {
    payload: z.object({ schemaId, index, name: shortText, parentSectionKey: key }),
    run(context, { schemaId, index, name, parentSectionKey }) {
      const sectionKey = context.createId();
      // A new section starts empty and shares one set of report keys with the columns, so a
      // section and a column below the root don't get the same one.
      const make = (root: Parameters<typeof toReportKey>[0]) =>
        section(sectionKey, name, [], { reportKey: toReportKey(root, name) });
      return { key: sectionKey, ...addElement(context, schemaId, parentSectionKey, index, make) };
    },
  },

  editSchemaColumn: {
    payload: z.object({
      schemaId,
      columnKey: key,
      column: z.object({
        name: shortText.optional(),
        reportKey: shortText.min(1).optional(),
        definition: definition.optional(),
      }),
    }),
    run: (context, { schemaId, columnKey, column: { name, reportKey, definition } }) =>
      changeElement(context, schemaId, columnKey, (element, root) => {
        if (element.elementType !== 'column') throw notFound('Column');
        // The column itself is left out, so sending its present report key again is no conflict.
        // Sections count as well as columns.
        const isTaken = elementsIn(root).some((other) => other.key !== columnKey && other.reportKey === reportKey);
        // The test for undefined keeps a call that sends no report key from being refused over a
        // comparison that means nothing.
        if (reportKey !== undefined && isTaken) throw new Refusal(409, 'ReportKeyTaken');
        // A new name for a column with `nonEditableName` is ignored, not refused, so its other
        // fields can change in the same call. A definition replaces the old one whole; nothing is
        // merged.
        return {
          ...element,
          name: element.nonEditableName ? element.name : (name ?? element.name),
          reportKey: reportKey ?? element.reportKey,
          definition: definition ?? element.definition,
        };
      }),
  },

  editSchemaSection: {
    payload: z.object({ schemaId, key, name: shortText.optional(), color: color.optional() }),
    run: (context, { schemaId, key, name, color }) =>
      changeElement(context, schemaId, key, (element) => {
        if (element.elementType !== 'section') throw notFound('Section');
        // With `||` an empty name or color counts as not sent, so neither can be blanked through
        // this call.
        return { ...element, name: name || element.name, color: color || element.color };
      }),
  },

  editElementCondition: {
    payload: z.object({ schemaId, key, condition: condition.optional() }),
    // Leaving the condition out removes the stored one, unlike the other edits, where a missing
    // field keeps what was there.
    run: (context, { schemaId, key, condition }) =>
      changeElement(context, schemaId, key, (element) => ({
        ...element,
        condition: condition && toStoredCondition(condition),
      })),
  },

  moveSchemaElement: {
    payload: z.object({ schemaId, targetKey: key, afterKey: key.optional(), sectionKey: key }),
    // Without `afterKey` the element goes to the front of the section.
    run: (context, { schemaId, ...move }) => moveElement(context, schemaId, move),
  },

  duplicateElement: {
    payload: z.object({ schemaId, key }),
    run: (context, { schemaId, key }) => duplicateElement(context, schemaId, key),
  },

  deleteSchemaColumn: {
    payload: z.object({ schemaId, columnKey: key }),
    // `deleteElement` goes by the key alone, so the key of a section removes that section with all
    // it holds.
    run: (context, { schemaId, columnKey }) => deleteElement(context, schemaId, columnKey),
  },

  editSchemaElementDescription: prepared({
    payload: z.object({ schemaId, elementKey: key, text: longText.optional(), image: file, document: file }),
    // Both null and undefined turn into an empty list here, so just the files that were really
    // sent are measured.
    prepare: ({ files, user }, { image, document }) =>
      measureUploadedFiles(
        files,
        uploadFolderOfUser(user.userId),
        [image, document].flatMap((file) => file ?? []),
      ),
    run(context, { schemaId, elementKey, text, image, document }) {
      // What gets stored is the name and a download address made from the storage path, not the
      // path itself.
      const toFile = ({ filename, storagePath }: NonNullable<typeof image>) => ({
        filename,
        downloadUrl: context.files.downloadUrl(storagePath),
      });
      return changeElement(context, schemaId, elementKey, (element) => {
        // Text and files are settled one by one against the old description. Sending just `image:
        // null` keeps the text and the document and stores null as the image. An empty text does
        // replace the old one, because `??` falls back for null and undefined alone.
        const { description } = element;
        return {
          ...element,
          description: {
            text: text ?? description?.text ?? '',
            image: image === undefined ? description?.image : image && toFile(image),
            document: document === undefined ? description?.document : document && toFile(document),
          },
        };
      });
    },
  }),
});
