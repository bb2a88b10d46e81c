/*
 * Turns raw documents into records and stores them, their ids first. Each receiver remembers its
 * last documents and the schema sections they were read with, so it can tell whether a schema
 * change concerns them and read them again without a new delivery.
 */
import { put, select, takeEvery } from 'typed-redux-saga';
import type { Identified } from '../../../backend/normalisers/reading';
import { toModularFolders } from '../../../backend/normalisers/records';
import type { RawModularFolder } from '../../../backend/raw';
import type { SchemaSection } from '../../../domain/schema/types';
import { OfflineSchemaStateActions } from '../../schema/offlineBundle';
import { selectSchemaRootSection } from '../../schema/selectors';
import type { SchemaSlice } from '../../schema/types';
import { ModularFolderStateActions } from '../actions';
import { OfflineModularFolderStateActions } from '../offlineBundle';
import type { ModularFolderVisibility } from '../types';

export type ModularFolderDocument = Identified<RawModularFolder>;

/** By schema id. */
type Groups = ReadonlyMap<string, readonly ModularFolderDocument[]>;
type RootSections = ReadonlyMap<string, SchemaSection | undefined>;

function groupBySchemaId(documents: readonly ModularFolderDocument[]): Groups {
  const groups = new Map<string, ModularFolderDocument[]>();
  for (const document of documents) {
    const group = groups.get(document.schemaId);
    if (group) group.push(document);
    else groups.set(document.schemaId, [document]);
  }
  return groups;
}

/**
 * A schema that hasn't come is kept as undefined, so its arrival shows as a difference later.
 */
const selectRootSections =
  (groups: Groups) =>
  (state: SchemaSlice): RootSections =>
    new Map(Array.from(groups.keys(), (schemaId) => [schemaId, selectSchemaRootSection(schemaId)(state)]));

/**
 * Makes the workflow that brings one list of records into the store, as often as it comes. Only their schemas say what
 * the records' values are, so the last list is read again once a schema has come or changed.
 */
export function* createReceiver(visibility: ModularFolderVisibility) {
  let groups: Groups = new Map();
  let rootSections: RootSections = new Map();

  function* readSaga() {
    // Remembered as what this reading used, for the comparison below.
    rootSections = yield* select(selectRootSections(groups));
    const folders = [...groups].flatMap(([schemaId, documents]) =>
      toModularFolders(documents, rootSections.get(schemaId)),
    );
    const byId = Object.fromEntries(folders.map((folder) => [folder.id, folder]));
    // The ids go first: the reducer checks a room's list when it decides which records are gone.
    yield* put(ModularFolderStateActions.setIdsForVisibility({ visibility, ids: Object.keys(byId) }));
    yield* put(OfflineModularFolderStateActions.receive(byId));
  }

  // Forked in the saga that runs `createReceiver`, so it ends with that saga. Before the first
  // delivery there are no groups and it does nothing.
  yield* takeEvery(OfflineSchemaStateActions.set, function* () {
    const latest = yield* select(selectRootSections(groups));
    // Compares by reference and only for schemas in the last list, so other schemas cause no new
    // reading.
    if ([...latest].some(([schemaId, section]) => section !== rootSections.get(schemaId))) yield* readSaga();
  });

  return function* receiveSaga(documents: readonly ModularFolderDocument[]) {
    // Replaces the whole list, so schemas that no longer occur are forgotten.
    groups = groupBySchemaId(documents);
    yield* readSaga();
  };
}
