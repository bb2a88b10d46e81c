/*
 * Combines the linked forms of each pool with the forms that could be linked. Linked forms go away
 * when their pool is subscribed to again or the user signs out, not when following ends.
 */
import { combineReducers, createReducer } from '@reduxjs/toolkit';
import { UserActions } from '../user/actions';
import { subscribeToForms, subscribeToFormsSnapshot } from './actions';
import { candidateFormReducer } from './candidateForms';
import type { FormState } from './types';

const noForms: FormState['forms'] = {};

const linkedFormsReducer = createReducer(noForms, (builder) => {
  builder
    .addCase(subscribeToForms, (forms, { payload: { poolId } }) => {
      // A missing key means not loaded, whereas an empty list means no linked forms.
      delete forms[poolId];
    })
    .addCase(subscribeToFormsSnapshot, (state, { payload: { poolId, forms } }) => ({ ...state, [poolId]: forms }))
    .addCase(UserActions.userDisconnectedFromFirebase, () => noForms);
});

export const formReducers = combineReducers({ forms: linkedFormsReducer, candidateForms: candidateFormReducer });
