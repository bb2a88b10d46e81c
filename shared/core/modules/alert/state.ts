/*
 * Keeps the one toast as a single record. Each case returns a new record instead of merging into
 * the old, so an error with only a title doesn't inherit the message of the toast before it.
 */
import { createReducer } from '@reduxjs/toolkit';
import { hideAlert, showError, showInfo, showSuccess, showWarn } from './actions';
import type { AlertState } from './types';

export const alertReducers = createReducer<AlertState>({}, (builder) => {
  builder
    .addCase(showInfo, (_state, { payload }) => ({ ...payload, type: 'info' }))
    .addCase(showWarn, (_state, { payload }) => ({ ...payload, type: 'warn' }))
    .addCase(showError, (_state, { payload }) => ({ ...payload, type: 'error' }))
    .addCase(showSuccess, (_state, { payload }) => ({ ...payload, type: 'success' }))
    .addCase(hideAlert, () => ({}));
});
