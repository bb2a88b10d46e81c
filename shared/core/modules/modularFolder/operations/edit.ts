import { Api } from '../../../backend/api';
import { HttpError } from '../../../backend/errors';
import { toRawTupleProperties } from '../../../backend/normalisers/records';
import type { ModularFolder, ModularRecordProperty } from '../../../domain/record/types';
import { getLockingColumnsForSchema } from '../../../domain/schema/locks';
import { getFirstColumnOfType } from '../../../domain/schema/search';
import { EditOperationBuilder } from '../../../offline/builders';
import { replaceIdInData } from '../../../offline/plainData';
import type { Once } from '../../../offline/types';
import { incrementPendingOperations } from '../records';
import type { ModularFolderDependencies } from './dependencies';
import { explainRefusal } from './explainRefusal';
import { isAtLeast } from './isAtLeast';

export type ModularFolderEdition = {
  id: string;
  properties: readonly (readonly [columnKey: string, ModularRecordProperty])[];
};

const getColumnKeys = (editions: readonly ModularFolderEdition[]): string[] =>
  editions.flatMap(({ properties }) => properties.map(([key]) => key));

type Call = Parameters<typeof Api.editModularFolders>[0];

/** Tries the editions one by one, and fails in the end if one was refused again. */
async function editEach({ requestId, editions }: Call, once: Once): Promise<{ updatedAt: Date } | undefined> {
  let answer: { updatedAt: Date } | undefined;
  let refusal: unknown;
  for (const [index, edition] of editions.entries()) {
    try {
      const payload = { requestId: `${requestId}-${index}`, editions: [edition] };
      answer = await once(`edition ${index}`, () => Api.editModularFolders(payload));
    } catch (error) {
      if (HttpError.isWorthRepeating(error)) throw error;
      if (!HttpError.isRequestAlreadyMade(error)) refusal = error;
    }
  }
  if (refusal) throw explainRefusal(refusal);
  return answer;
}

/** Only what was changed travels: whatever else colleagues change in the same records meanwhile is theirs. */
export const editOperation = EditOperationBuilder.create<ModularFolder>()
  .payload<{ editions: readonly ModularFolderEdition[] }>({
    gatherIds: ({ editions }) => editions.map(({ id }) => id),
    // Values name records, too.
    replaceId: ({ editions }, oldId, newId) => replaceIdInData(editions, oldId, newId),
  })
  .dependsOn<ModularFolderDependencies>()
  .augment(({ editions }, { getCurrentUserId, getModularFolder, getSchema }) => {
    const record = getModularFolder(editions[0]?.id ?? '');
    const schema = getSchema(record?.schemaId ?? '');
    // Where the map shows the records is what this column says.
    const placeKey = schema && getFirstColumnOfType(schema, 'geolocation')?.key;
    const locks = schema && getLockingColumnsForSchema(schema);
    const locksNothing = locks && !getColumnKeys(editions).some((key) => locks.includes(key));
    return { userId: getCurrentUserId(), roomId: record?.roomId, placeKey, locksNothing };
  })
  // A photo that comes after the lock of its section finds no place there.
  .touches(({ editions, locksNothing }) => (locksNothing ? getColumnKeys(editions) : undefined))
  .expected((records, { editions, userId, placeKey }) => {
    for (const { id, properties } of editions) {
      const record = records[id];
      if (!record) continue;
      for (const [columnKey, property] of properties) {
        record.properties[columnKey] = { ...property, updatedBy: property.updatedBy ?? userId };
        if (columnKey === placeKey && property.columnType === 'geolocation') {
          record.geolocation = property.value ?? undefined;
        }
        incrementPendingOperations(record);
      }
    }
  })
  .mutate(async ({ editions }, { id: requestId }, once) => {
    const payload: Call = {
      requestId,
      editions: editions.map(({ id, properties }) => ({
        folderId: id,
        properties: toRawTupleProperties(properties),
      })),
    };
    try {
      return await Api.editModularFolders(payload);
    } catch (error) {
      const isOver = HttpError.isWorthRepeating(error) || HttpError.isRequestAlreadyMade(error);
      if (isOver || editions.length < 2) throw explainRefusal(error);
      // A colleague may have deleted one of the records. What was written into the others is not to get lost with it.
      return editEach(payload, once);
    }
  })
  .acknowledgeOn((records, { editions }, answer) =>
    editions.some(({ id }) => answer !== undefined && isAtLeast(records[id], answer)),
  );
