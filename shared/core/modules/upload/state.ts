/*
 * Holds the uploads on their way into the queue of messages and persists them, so that the next
 * start can go on with them.
 */
import { createReducer } from '@reduxjs/toolkit';
import { persistReducer } from '../../runtime/persistence';
import { UploadStateActions } from './actions';
import type { UploadState } from './types';

export const UPLOAD_STORAGE_KEY = 'upload';

const initialState: UploadState = { prepared: [] };

/** Signing out changes nothing here: whoever sent the files did so. */
export const uploadReducers = persistReducer(
  { key: UPLOAD_STORAGE_KEY, version: 0, gathered: ['prepared'] },
  createReducer(initialState, (builder) => {
    // Preparing appends without a look for duplicates, so takeUpLeft checks for the id first.
    // Forgetting an unknown id leaves the entries as they are.
    builder
      .addCase(UploadStateActions.prepare, ({ prepared }, { payload }) => ({ prepared: [...prepared, ...payload] }))
      .addCase(UploadStateActions.forget, ({ prepared }, { payload }) => ({
        prepared: prepared.filter(({ message }) => message.optimisticId !== payload),
      }));
  }),
);
