import type { RawGeolocation, RawHistoryChange, RawSchemaTemplate, Stored } from 'shared/core/backend/raw';
import { propertiesOf, type Values } from './properties';
import { columnsOf, everyColumn, rootSection, type SchemaElement } from './schemaElements';
import type { Made, Workshop } from './workshop';

type FolderSchema = Extract<Made<'schemas-projection-48'>, { collection: 'folder' }>;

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

  function remember(modularFolderId: string, change: Stored<RawHistoryChange>, by: string, at: Date) {
    const id = createId('history');
    documents.collection('modularFolderHistory-1n').set(id, { ...change, id, modularFolderId, by, at });
  }

  return {
    /** What a pool's records of one kind look like. */
    makeSchema({ id = createId('schema'), poolId, elements = everyColumn(), ...given }: SchemaInput): FolderSchema {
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
      const schema = schemas.get(schemaId)?.fields;
      const room = documents.collection('rooms').get(roomId)?.fields;
      if (schema?.collection !== 'folder' || !room)
        throw new Error(`No folder schema ${schemaId} or no room ${roomId}`);
      const incrementalId = schema.autoIncrement + 1;
      schemas.update(schemaId, { autoIncrement: incrementalId });

      const columns = columnsOf(schema.rootSection);
      const automated: Record<string, Values[string]> = {};
      for (const { key, definition } of columns) {
        if (!('automation' in definition)) continue;
        if (definition.automation?.behavior === 'createdBy') automated[key] = [createdBy];
        if (definition.automation?.behavior === 'createdAt') automated[key] = createdAt;
        if (definition.automation?.behavior === 'autoIncrement') {
          automated[key] = `${definition.automation.prefix}${incrementalId}`;
        }
      }
      const place = columns.find(({ definition }) => definition.type === 'geolocation');
      const properties = propertiesOf(columns, { title: '', ...automated, ...values }, createdBy, createdAt);
      const { fields } = records.set(id, {
        poolId: room.poolId,
        roomId,
        schemaId,
        properties,
        incrementalId,
        geolocation: place && (values[place.key] as Stored<RawGeolocation> | undefined),
        roomSchemaOrder: records.find({ equal: { roomId, schemaId } }).length,
        updatedAt: createdAt,
        userIds: Object.keys(room.members),
        visibility: room.visibility,
      });
      remember(id, { type: 'created', properties }, createdBy, createdAt);
      return { id, ...fields };
    },

    /** Values that somebody changed later, each with its entry in the history. */
    editRecord({ id, values, by = 'user-1', at = now() }: EditInput) {
      const record = records.get(id)?.fields;
      const schema = record && schemas.get(record.schemaId)?.fields;
      if (!schema) throw new Error(`There is no record ${id}`);
      const changed = propertiesOf(columnsOf(schema.rootSection), values, by, at);
      for (const [key, value] of Object.entries(changed)) {
        const oldValue = record.properties[key];
        if (value.columnType === 'checkbox') {
          remember(id, { type: value.value ? 'propertyChecked' : 'propertyUnchecked', key }, by, at);
        } else if (oldValue) {
          remember(id, { type: 'propertyChanged', key, oldValue, newValue: value }, by, at);
        } else {
          remember(id, { type: 'propertyDefined', key, value }, by, at);
        }
      }
      records.update(id, { properties: { ...record.properties, ...changed }, updatedAt: at });
    },

    /** Several records to create in one go. */
    makeSchemaTemplate({
      id = createId('template'),
      ...template
    }: Partial<Made<'schemaTemplates'>> &
      Pick<Stored<RawSchemaTemplate>, 'poolId' | 'schemaId'>): Made<'schemaTemplates'> {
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
      const index = templates.find({ equal: { poolId, schemaId } }).length;
      const fields = { index, enabled: true, variant: 'default', format: 'docx', updatedAt: now(), ...template };
      return { id, ...templates.set(id, fields as Made<'reportTemplates-projection-36'>).fields };
    },
  };
}
