/*
 * Callers ask for a record's history to be followed or let go with one pair of actions, and the
 * workflow reports back with the other pair, which the reducer writes into the slice.
 */
import { createAction } from '@reduxjs/toolkit';
import type { ModularFolderHistoryEntry, SchemaElementWithPaths } from './types';

export const ModularFolderHistoryActions = {
  subscribe: createAction<{ modularFolderId: string; schemaId: string }>('@modularFolderHistory/subscribe'),
  unsubscribe: createAction<{ modularFolderId: string }>('@modularFolderHistory/unsubscribe'),
};

type Received = {
  modularFolderId: string;
  modularFolderHistoryEntries: readonly ModularFolderHistoryEntry[];
  schemaElementWithPaths: SchemaElementWithPaths;
};

/**
 * Both name the record, so several histories can load and fill independently of each other.
 */
export const ModularFolderHistoryStateActions = {
  set: createAction<Received>('@modularFolderHistory/state/set'),
  setLoading: createAction<{ modularFolderId: string }>('@modularFolderHistory/state/setLoading'),
};
