/*
 * Retitles all records of one schema in a pool, locally at once and at the back end with a single
 * call. The payload names no record ids, so the records are selected by pool and schema each time,
 * for the expected titles and again to see whether the answer has arrived.
 */
import { Api } from '../../../backend/api';
import type { ModularFolder, ModularRecordProperty } from '../../../domain/record/types';
import { ZSchemaRemarkableColumns } from '../../../domain/schema/columnTypes';
import { EditOperationBuilder } from '../../../offline/builders';
import type { Aggregates } from '../../../offline/types';
import { incrementPendingOperations } from '../records';
import { isAtLeast } from './isAtLeast';

type Autonumbering = { poolId: string; schemaId: string; prefix: string };

const selectNumbered = (records: Aggregates<ModularFolder>, { poolId, schemaId }: Autonumbering) =>
  Object.values(records).filter((record) => record.poolId === poolId && record.schemaId === schemaId);

/** Names all records of a schema after their numbers. */
export const autonumberTitlesOperation = EditOperationBuilder.create<ModularFolder>()
  .payload<Autonumbering>({ gatherIds: () => [], replaceId() {} })
  .expected((records, payload) => {
    for (const record of selectNumbered(records, payload)) {
      const title = record.properties[ZSchemaRemarkableColumns.TITLE] ?? { columnType: 'shortText' };
      // Prefix T- and number 7 give T-7. A record made offline still has the number -1, and reads
      // T--1 until the back end's title comes.
      const value = `${payload.prefix}${record.incrementalId}`;
      record.properties[ZSchemaRemarkableColumns.TITLE] = { ...title, value } as ModularRecordProperty;
      incrementPendingOperations(record);
    }
  })
  .mutate(({ poolId, schemaId, prefix }, { id: requestId }) =>
    Api.autoRenameModularFolders({ requestId, poolId, schemaId, prefix }),
  )
  .acknowledgeOn((records, payload, answer) =>
    selectNumbered(records, payload).some((record) => isAtLeast(record, answer)),
  );
