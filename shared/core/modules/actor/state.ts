import { createReducer } from '@reduxjs/toolkit';
import { setActor } from './actions';
import type { ActorState } from './types';

/** A copy of what the actor's context provides, for workflows and selectors. */
export const actorReducer = createReducer<ActorState>({}, (builder) => {
  builder.addCase(setActor, (_state, { payload }) => ({ value: payload }));
});
