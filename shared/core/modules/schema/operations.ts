import { Api } from '../../backend/api';
import type { FolderSchema, Schema } from '../../domain/schema/types';
import { EditOneOperationBuilder } from '../../offline/builders';

export const setDefaultVisibilityOperation = EditOneOperationBuilder.create<Schema>()
  .payload<{ id: string; defaultVisibility: FolderSchema['defaultVisibility'] }>()
  .expected((schema, { defaultVisibility }) => {
    if (schema.collection === 'folder') schema.defaultVisibility = defaultVisibility;
  })
  .mutate(({ id, defaultVisibility }) => Api.setSchemaDefaultVisibility({ schemaId: id, defaultVisibility }));
