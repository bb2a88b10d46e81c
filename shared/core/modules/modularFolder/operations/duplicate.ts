/*
 * Copies a record. At dispatch, augment reads the source and works out a title, expected builds
 * the copy from them, and mutate sends the id of the source, from which the back end makes its own
 * copy.
 */
import { Api } from '../../../backend/api';
import { getModularRecordTitle } from '../../../domain/record';
import type { ModularFolder, ModularRecordProperties } from '../../../domain/record/types';
import { getSchemaTitleColumn, isColumnAutomated } from '../../../domain/schema/columns';
import { ZSchemaRemarkableColumns } from '../../../domain/schema/columnTypes';
import type { Schema } from '../../../domain/schema/types';
import { i18n } from '../../../localisation';
import { CreateOneOperationBuilder } from '../../../offline/builders';
import type { ModularFolderDependencies } from './dependencies';

/** What the copy is called until the back end names it. */
export function getDuplicateTitle(schema: Schema | undefined, properties: ModularRecordProperties): string {
  // Without a folder schema there is nothing to derive a title from.
  if (schema?.collection !== 'folder') return '';
  const column = getSchemaTitleColumn(schema);
  if (!column) return '';
  // With an autoIncrement of 41, a schema called Visit gives Visit #42.
  if (isColumnAutomated(column)) return `${schema.name} #${schema.autoIncrement + 1}`;
  return i18n.t('modularFolderCopy', { title: getModularRecordTitle({ properties }) });
}

type Copied = Partial<Pick<ModularFolder, 'poolId' | 'roomId' | 'schemaId' | 'properties'>> & {
  automatedTitle?: string;
};

export const duplicateOperation = CreateOneOperationBuilder.create<ModularFolder>()
  .payload<{ modularFolderId: string }>({
    gatherExternalIds: ({ modularFolderId }) => [modularFolderId],
    replaceId(payload, oldId, newId) {
      // The source may have been made offline itself. Once it has its real id, the payload must
      // name that one, or the back end would be asked for a record it doesn't know.
      if (payload.modularFolderId === oldId) payload.modularFolderId = newId;
    },
  })
  .dependsOn<ModularFolderDependencies>()
  .augment(({ modularFolderId }, { getModularFolder, getSchema }): Copied => {
    const source = getModularFolder(modularFolderId);
    // With no source in the store the copy starts with empty ids and an empty title; the call is
    // still made.
    if (!source) return {};
    const { poolId, roomId, schemaId, properties } = source;
    return { poolId, roomId, schemaId, properties, automatedTitle: getDuplicateTitle(getSchema(schemaId), properties) };
  })
  .expected(({ id, poolId = '', roomId = '', schemaId = '', properties, automatedTitle = '' }) => ({
    id,
    poolId,
    roomId,
    schemaId,
    incrementalId: -1,
    index: -1,
    updatedAt: new Date(),
    properties: {
      ...properties,
      [ZSchemaRemarkableColumns.TITLE]: { columnType: 'shortText', value: automatedTitle },
    },
    pendingOptimisticOperations: 1,
  }))
  .mutate(({ modularFolderId }, { id: requestId }) =>
    Api.duplicateModularFolder({ requestId, folderId: modularFolderId }),
  );
