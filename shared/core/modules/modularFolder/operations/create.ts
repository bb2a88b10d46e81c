import { Api } from '../../../backend/api';
import { HttpError } from '../../../backend/errors';
import { toRawProperties } from '../../../backend/normalisers/records';
import { ModularRecordUtils, optimisticallyCreateIncrementTitle } from '../../../domain/record';
import type { ModularFolder, ModularRecordProperties } from '../../../domain/record/types';
import { ZSchemaRemarkableColumns } from '../../../domain/schema/columnTypes';
import type { Schema } from '../../../domain/schema/types';
import { CreateOperationBuilder } from '../../../offline/builders';
import type { ModularFolderDependencies } from './dependencies';

/** The back end takes only so many values at a time. */
const LARGEST_BATCH = 100;

/** In the order of the records. One that is too large by itself goes alone. */
export function splitPropertiesForNetwork(records: readonly ModularRecordProperties[]): ModularRecordProperties[][] {
  const batches: ModularRecordProperties[][] = [];
  let batch: ModularRecordProperties[] = [];
  let count = 0;
  for (const properties of records) {
    const size = Object.keys(properties).length;
    count += size;
    if (count > LARGEST_BATCH && batch.length > 0) {
      batches.push(batch);
      batch = [];
      count = size;
    }
    batch.push(properties);
  }
  return batch.length > 0 ? [...batches, batch] : batches;
}

/** The same for a batch on every run, and another one for each. */
export const generateDeterministicId = (taskId: string, index: number): string =>
  index < 100 ? `${taskId.slice(0, -2)}${String(index).padStart(2, '0')}` : `${taskId}-${index}`;

/** What the back end will fill in itself. */
function createDefaults(schema: Schema | undefined, userId: string): ModularRecordProperties {
  const folderSchema = schema?.collection === 'folder' ? schema : undefined;
  const title = folderSchema ? optimisticallyCreateIncrementTitle(folderSchema) : '';
  const defaults: ModularRecordProperties = {
    [ZSchemaRemarkableColumns.TITLE]: { columnType: 'shortText', value: title },
  };
  return folderSchema && userId ? ModularRecordUtils.fillAutomatedUserValues(folderSchema, defaults, userId) : defaults;
}

type Creation = {
  roomId: string;
  schemaId: string;
  /** Of one new record each. */
  properties: readonly ModularRecordProperties[];
};

export const createOperation = CreateOperationBuilder.create<ModularFolder>()
  .payload<Creation>({ count: ({ properties }) => properties.length })
  .dependsOn<ModularFolderDependencies>()
  .augment(({ schemaId }, { getCurrentUserId, getSchema }) => {
    const schema = getSchema(schemaId);
    // Not the schema itself: the queue is written anew with every change, and would grow by it with every record.
    return { poolId: schema?.poolId ?? '', defaults: createDefaults(schema, getCurrentUserId()) };
  })
  .expected(({ ids, roomId, schemaId, poolId, properties, defaults }) =>
    ids.map((id, index) => ({
      id,
      poolId,
      roomId,
      schemaId,
      index: -1,
      incrementalId: -1,
      properties: { ...defaults, ...properties[index] },
      updatedAt: new Date(),
      pendingOptimisticOperations: 1,
    })),
  )
  .mutate(async ({ roomId, schemaId, properties }, task, once) => {
    const ids: (string | undefined)[] = [];
    for (const [index, batch] of splitPropertiesForNetwork(properties).entries()) {
      // Kept with the task, so that a later run that only lacks the last batches still knows all ids.
      const created = await once(`batch ${index}`, () =>
        createBatch({
          requestId: generateDeterministicId(task.id, index),
          roomId,
          schemaId,
          folders: batch.map(toRawProperties),
        }),
      );
      // Ids find their records by their places.
      ids.push(...batch.map((_, place) => created[place]));
    }
    return ids;
  });

/** What an earlier run has sent is done. Its ids are known if the back end repeats them. */
async function createBatch(
  payload: Parameters<typeof Api.addModularFolders>[0],
): Promise<readonly (string | undefined)[]> {
  try {
    return await Api.addModularFolders(payload);
  } catch (error) {
    if (!HttpError.isRequestAlreadyMade(error)) throw error;
    const answer = error.details?.result;
    return Array.isArray(answer) ? answer : [];
  }
}
