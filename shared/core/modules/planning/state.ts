/*
 * Holds the planning resources and assignation details that the offline bundles hand over with
 * their `set` actions. `mergeInPlace` works on the draft that `createReducer` provides, so those
 * handlers return nothing. Assignation details go back to their initial state when they are to be
 * forgotten or the user is disconnected.
 */
import { createReducer } from '@reduxjs/toolkit';
import { mergeInPlace } from '../poolMember/mergeInPlace';
import { UserActions } from '../user/actions';
import { AssignationDetailsStateActions } from './actions';
import { OfflineAssignationDetailsStateActions, OfflineResourceStateActions } from './offlineBundles';
import type { PlanningAssignationDetailsState, PlanningResourcesState } from './types';

const noResources: PlanningResourcesState = { resources: {} };

export const planningResourcesReducer = createReducer(noResources, (builder) => {
  builder.addCase(OfflineResourceStateActions.set, ({ resources }, { payload: { aggregates } }) => {
    mergeInPlace(resources, aggregates);
  });
});

const nothingKnown: PlanningAssignationDetailsState = { assignationDetails: {}, fetched: false };

export const planningAssignationDetailsReducer = createReducer(nothingKnown, (builder) => {
  builder
    .addCase(OfflineAssignationDetailsStateActions.set, (state, { payload: { aggregates } }) => {
      mergeInPlace(state.assignationDetails, aggregates);
      // Set for empty `aggregates` too, which tells an answer without assignations from no answer
      // yet.
      state.fetched = true;
    })
    .addCase(AssignationDetailsStateActions.forget, () => nothingKnown)
    .addCase(UserActions.userDisconnectedFromFirebase, () => nothingKnown);
});
