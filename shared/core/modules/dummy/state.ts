/*
 * Holds the dummies by id. Each set replaces the whole record, so an id absent from the payload
 * disappears.
 */
import { createReducer } from '@reduxjs/toolkit';
import { DummyStateActions } from './offlineBundle';
import type { DummyState } from './types';

export const dummyReducer = createReducer<DummyState>({ dummies: {} }, (builder) => {
  builder.addCase(DummyStateActions.set, (_state, { payload }) => ({ dummies: payload.aggregates }));
});
