/*
 * Holds the histories by record id, as the workflow reports them. Loading and receiving merge into
 * what is already known of a record, while a change of pool or a disconnected user drops every
 * history at once.
 */
import { createReducer } from '@reduxjs/toolkit';
import { PoolStateActions } from '../pool/actions';
import { UserActions } from '../user/actions';
import { ModularFolderHistoryStateActions } from './actions';
import type { ModularFolderHistory, ModularFolderHistoryState } from './types';

const initialState: ModularFolderHistoryState = { histories: {} };

/**
 * What a record starts from when nothing is known of it yet.
 */
const unread: ModularFolderHistory = { data: [], schemaElementWithPaths: {}, isLoading: false, hasFetched: false };

/**
 * Changes one record's history and leaves the others as they are. Loading a history that was read
 * before keeps its entries and hasFetched; for an unknown id it yields no entries, isLoading true
 * and hasFetched false.
 */
const withHistory = (
  { histories }: ModularFolderHistoryState,
  modularFolderId: string,
  change: Partial<ModularFolderHistory>,
): ModularFolderHistoryState => ({
  histories: { ...histories, [modularFolderId]: { ...(histories[modularFolderId] ?? unread), ...change } },
});

export const modularFolderHistoryReducers = createReducer(initialState, (builder) => {
  builder
    .addCase(ModularFolderHistoryStateActions.set, (state, { payload }) =>
      withHistory(state, payload.modularFolderId, {
        data: payload.modularFolderHistoryEntries,
        schemaElementWithPaths: payload.schemaElementWithPaths,
        isLoading: false,
        hasFetched: true,
      }),
    )
    .addCase(ModularFolderHistoryStateActions.setLoading, (state, { payload }) =>
      withHistory(state, payload.modularFolderId, { isLoading: true }),
    )
    .addCase(PoolStateActions.setPoolLocation, () => initialState)
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialState);
});
