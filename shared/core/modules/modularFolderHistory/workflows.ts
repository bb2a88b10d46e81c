/*
 * Keeps the history of each subscribed record up to date in the slice. The first subscription for
 * a record starts a workflow that marks the history as loading, listens to its documents and
 * stores them, read by the current schema. It holds on to the raw documents, so that a later
 * schema can be applied without asking the database again.
 */
import { put, select, spawn, takeEvery } from 'typed-redux-saga';
import type { RawHistoryEntry } from '../../backend/raw';
import { takeCountedDeep } from '../../runtime/sagaHelpers';
import { PoolStateActions } from '../pool/actions';
import { OfflineSchemaStateActions } from '../schema/offlineBundle';
import { selectSchemaElementsWithPath } from '../schema/selectors';
import { followUntil } from '../user/follow';
import { ModularFolderHistoryActions, ModularFolderHistoryStateActions } from './actions';
import { normalizeModularFolderHistoryEntries } from './normalisation';
import { firestoreSubscribeToMoldularFolderHistory } from './queries';
import type { SchemaElementWithPaths } from './types';

function* followHistorySaga({
  payload: { modularFolderId, schemaId },
}: ReturnType<typeof ModularFolderHistoryActions.subscribe>) {
  // The last documents received, still raw; undefined until the current query has delivered.
  let documents: readonly RawHistoryEntry[] | undefined;
  let schemaElementWithPaths: SchemaElementWithPaths | undefined;

  function* readSaga(received: readonly RawHistoryEntry[]) {
    documents = received;
    schemaElementWithPaths = yield* select(selectSchemaElementsWithPath(schemaId));
    yield* put(
      ModularFolderHistoryStateActions.set({
        modularFolderId,
        modularFolderHistoryEntries: normalizeModularFolderHistoryEntries(documents, schemaElementWithPaths),
        schemaElementWithPaths,
      }),
    );
  }

  // A schema that comes later than the history would leave all its columns looking deleted.
  yield* takeEvery(OfflineSchemaStateActions.set, function* () {
    const latest = yield* select(selectSchemaElementsWithPath(schemaId));
    // Schema actions can concern other schemas too. Only a different result of the selector is
    // worth reading again, and before the first delivery there is nothing to read.
    if (documents && latest !== schemaElementWithPaths) yield* readSaga(documents);
  });

  // Another pool's location empties the slice, also below an open history: it's read again.
  for (;;) {
    // Without this, a schema that arrives before the new query has delivered would put the old
    // documents back into the emptied slice.
    documents = undefined;
    yield* put(ModularFolderHistoryStateActions.setLoading({ modularFolderId }));
    yield* followUntil<readonly RawHistoryEntry[]>(
      PoolStateActions.setPoolLocation.type,
      (deliver) => firestoreSubscribeToMoldularFolderHistory(modularFolderId, deliver),
      readSaga,
    );
  }
}

/**
 * Subscriptions are counted by record id alone. All who look at the same record share one
 * workflow, which goes on with the schema id it was started with.
 */
function* subscribeToModularFolderHistories() {
  yield* takeCountedDeep(
    ModularFolderHistoryActions.subscribe,
    ModularFolderHistoryActions.unsubscribe,
    (_, subscription) => followHistorySaga(subscription),
    // The subscription ends with the workflow that follows it.
    () => {},
    ({ payload }) => payload.modularFolderId,
  );
}

export function* modularFolderHistorySagas() {
  // Spawned, so that an error in here doesn't end the saga that started this one.
  yield* spawn(subscribeToModularFolderHistories);
}
