/*
 * Fills a document store with schemas, records and templates that look as if the app had made
 * them. A schema comes first: makeRecord reads its columns and its counter, and editRecord finds
 * the schema again through the stored record. Ids and times that are left out come from the
 * workshop, so the order of the calls decides them. Records go through the projections' own store
 * functions, which also receive an author for the history, while schemas and templates are set
 * directly.
 */
import type { RawSchemaTemplate, Stored } from 'shared/core/backend/raw';
import { placesOf } from '../projections/recordLocks';
import { storeChanges, storeNewRecord } from '../projections/records';
import { propertiesOf, type Values } from './properties';
import { columnsOf, everyColumn, rootSection, type SchemaElement } from './schemaElements';
import type { Made, Workshop } from './workshop';

type FolderSchema = Extract<Made<'schemas-projection-48'>, { collection: 'folder' }>;

/**
 * The root section is built from the elements and the collection is fixed to folder, so neither
 * can be passed in.
 */
type SchemaInput = Partial<Omit<FolderSchema, 'rootSection' | 'collection'>> & {
  poolId: string;
  /** Its columns and sections: one column of every kind when left out. */
  elements?: readonly SchemaElement[];
};

type RecordInput = {
  id?: string;
  schemaId: string;
  roomId: string;
  values?: Values;
  createdBy?: string;
  createdAt?: Date;
};

type EditInput = { id: string; values: Values; by?: string; at?: Date };

export function recordMakers({ documents, createId, now }: Workshop) {
  const schemas = documents.collection('schemas-projection-48');
  const records = documents.collection('modularFolders-projection-2n');

  // Binding createId to one kind numbers the history entries in their own series, history-1,
  // history-2 and so on, apart from the ids of records.
  const authorOf = (userId: string, at: Date) => ({ userId, at, createId: () => createId('history') });

  return {
    /** What a pool's records of one kind look like. */
    makeSchema({ id = createId('schema'), poolId, elements = everyColumn(), ...given }: SchemaInput): FolderSchema {
      // The index counts the pool's folder schemas before this one is stored, so the first gets 0
      // and the third gets 2. What the caller gave is spread last and wins over these defaults,
      // even where it is explicitly undefined.
      const { fields } = schemas.set(id, {
        collection: 'folder',
        poolId,
        name: `Schema ${id}`,
        description: '',
        index: schemas.find({ equal: { poolId, collection: 'folder' } }).length,
        autoIncrement: 0,
        color: '#ffffff',
        icon: 'unchecked',
        type: 'custom',
        defaultVisibility: 'visible',
        rootSection: rootSection(elements),
        updatedAt: now(),
        ...given,
      });
      return { ...(fields as FolderSchema), id };
    },

    /** A record as if just created: numbered, its automated columns filled, with the first entry of its history. */
    makeRecord({
      id = createId('record'),
      schemaId,
      roomId,
      values = {},
      createdBy = 'user-1',
      createdAt = now(),
    }: RecordInput): Made<'modularFolders-projection-2n'> {
      // Both lookups come before any write, so a wrong id throws without using up a number of the
      // schema.
      const schema = schemas.get(schemaId)?.fields;
      const room = documents.collection('rooms').get(roomId)?.fields;
      // A schema that does not exist fails this test too, and past it the type is narrowed to a
      // folder schema, which has the counter.
      if (schema?.collection !== 'folder' || !room)
        throw new Error(`No folder schema ${schemaId} or no room ${roomId}`);
      // The counter holds the last number given: a new schema stands at 0, so its first record
      // becomes 1 and the counter moves to 1. It is written back at once, or the next record would
      // get the same number.
      const incrementalId = schema.autoIncrement + 1;
      schemas.update(schemaId, { autoIncrement: incrementalId });

      // The order is counted before the record is stored: with two records of this schema already
      // in the room, the new one gets 2.
      const fields = storeNewRecord(
        documents,
        {
          id,
          roomId,
          schemaId,
          incrementalId,
          roomSchemaOrder: records.find({ equal: { roomId, schemaId } }).length,
          properties: propertiesOf(columnsOf(schema.rootSection), values, createdBy, createdAt),
        },
        authorOf(createdBy, createdAt),
      );
      return { id, ...fields };
    },

    /** Values that somebody changed later, each with its entry in the history. */
    editRecord({ id, values, by = 'user-1', at = now() }: EditInput) {
      const record = records.get(id)?.fields;
      // A missing record and a missing schema both leave this undefined and end in the same error.
      const schema = record && schemas.get(record.schemaId)?.fields;
      if (!schema) throw new Error(`There is no record ${id}`);
      // Only the given values are turned into properties here; the stored record goes along
      // separately to storeChanges.
      const changed = propertiesOf(columnsOf(schema.rootSection), values, by, at);
      storeChanges(documents, id, record, placesOf(schema.rootSection), changed, authorOf(by, at));
    },

    /** Several records to create in one go. */
    makeSchemaTemplate({
      id = createId('template'),
      ...template
    }: Partial<Made<'schemaTemplates'>> &
      Pick<Stored<RawSchemaTemplate>, 'poolId' | 'schemaId'>): Made<'schemaTemplates'> {
      // One entry for each record to create, here two, whose titles are Walls and Floor. A
      // caller's own modifiers replace both.
      const modifiers = ['Walls', 'Floor'].map((value) => ({ title: { columnType: 'shortText', value } as const }));
      const fields = { name: `Template ${id}`, modifiers, ...template };
      documents.collection('schemaTemplates').set(id, fields);
      return { id, ...fields };
    },

    makeReportTemplate({
      id = createId('report'),
      ...template
    }: { id?: string; poolId: string; schemaId: string } & Partial<
      Made<'reportTemplates-projection-36'>
    >): Made<'reportTemplates-projection-36'> {
      const templates = documents.collection('reportTemplates-projection-36');
      const { poolId, schemaId } = template;
      // Counted within the same pool and schema before the template is stored, so the second one
      // for a schema gets 1.
      const index = templates.find({ equal: { poolId, schemaId } }).length;
      const fields = { index, enabled: true, variant: 'default', format: 'docx', updatedAt: now(), ...template };
      return { id, ...templates.set(id, fields as Made<'reportTemplates-projection-36'>).fields };
    },
  };
}
