/*
 * Keeps the forms that a pool could link, keyed by kizeo.formId, and reports on their loading
 * through metadata set in the prepare callbacks. A load empties the list, kizeoFormsLoaded fills
 * it, and kizeoConfigurationsLoaded then completes its entries in place. A failure or a stop
 * changes only the metadata, so forms that have come by then stay.
 */
import { createEntityAdapter, createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { LoaderStatus } from '../loader/types';
import { createLoaderMeta } from '../loader/utils';
import type { CandidateForm, FormConfiguration } from './types';

export const kizeoFormLoaderId = 'kizeoForm';

const adapter = createEntityAdapter({ selectId: ({ kizeo }: CandidateForm) => kizeo.formId });

const toMeta = (status: LoaderStatus, error?: unknown) =>
  createLoaderMeta({ id: kizeoFormLoaderId, status, ...(error !== undefined && { error }) });

/** What the pool could link, as of the last load. */
const candidateFormSlice = createSlice({
  name: 'kizeoForm',
  initialState: adapter.getInitialState(),
  reducers: {
    loadKizeoForms: {
      prepare: (payload: { poolId: string }) => ({ payload, meta: toMeta(LoaderStatus.LOADING) }),
      // The list holds one pool at a time: without this, the forms of the pool before would remain
      // while the next load runs.
      reducer: (state, _action: PayloadAction<{ poolId: string }>) => adapter.removeAll(state),
    },
    kizeoFormsLoaded: {
      prepare: (payload: readonly CandidateForm[]) => ({ payload, meta: toMeta(LoaderStatus.SUCCESS) }),
      reducer: (state, { payload }: PayloadAction<readonly CandidateForm[]>) => adapter.setAll(state, payload),
    },
    kizeoFormsLoadingFailure: {
      prepare: (error: unknown) => ({ payload: undefined, meta: toMeta(LoaderStatus.FAILURE, error) }),
      reducer() {},
    },
    stopLoadingKizeoForms: {
      // Reported as a success, which ends the loading status without an error.
      prepare: () => ({ payload: undefined, meta: toMeta(LoaderStatus.SUCCESS) }),
      reducer() {},
    },
    kizeoConfigurationsLoaded(state, { payload }: PayloadAction<readonly FormConfiguration[]>) {
      // An id that isn't in the list is passed over, so an unknown one adds no half-filled form.
      adapter.updateMany(
        state,
        payload.map(({ formId, isConfigured }) => ({ id: formId, changes: { isConfigured } })),
      );
    },
  },
});

export const {
  loadKizeoForms,
  kizeoFormsLoaded,
  kizeoFormsLoadingFailure,
  stopLoadingKizeoForms,
  kizeoConfigurationsLoaded,
} = candidateFormSlice.actions;

export const candidateFormReducer = candidateFormSlice.reducer;
