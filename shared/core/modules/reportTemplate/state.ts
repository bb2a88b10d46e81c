/*
 * Joins two reducers into the slice: the templates received last under `data`, and the pending
 * operations under `optimistic`.
 */
import { combineReducers, createReducer } from '@reduxjs/toolkit';
import { UserActions } from '../user/actions';
import { ReportTemplateStateActions } from './actions';
import { ReportTemplateOptimisticReducer } from './optimisticBundle';
import type { ReportTemplateData } from './types';

const initialState: ReportTemplateData = { fetched: false, templates: {} };

const dataReducer = createReducer(initialState, (builder) => {
  // A new list replaces the old record, so templates it lacks disappear. `fetched` tells an empty
  // pool from one not received yet.
  builder
    .addCase(ReportTemplateStateActions.set, (_, { payload }) => ({
      fetched: true,
      templates: Object.fromEntries(payload.data.map((template) => [template.id, template])),
    }))
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialState);
});

export const reportTemplateReducers = combineReducers({
  data: dataReducer,
  optimistic: ReportTemplateOptimisticReducer,
});
