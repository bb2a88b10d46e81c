/*
 * Keeps the companies by id, none at first.
 */
import { createReducer } from '@reduxjs/toolkit';
import { CompanyStateActions } from './actions';
import type { CompanyState } from './types';

export const initialState: CompanyState = { companies: {} };

export const companyReducer = createReducer(initialState, (builder) => {
  // Replaces the table: a company missing from the payload is gone.
  builder.addCase(CompanyStateActions.set, (_state, { payload: companies }) => ({ companies }));
});
