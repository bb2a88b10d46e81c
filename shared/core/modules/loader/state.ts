import { createReducer, original, type UnknownAction } from '@reduxjs/toolkit';
import { clearLoader } from './actions';
import { type LoaderMeta, type LoaderState, LoaderStatus } from './types';

type ActionWithLoader = UnknownAction & { meta: LoaderMeta };

const hasLoader = (action: UnknownAction & { meta?: Partial<LoaderMeta> }): action is ActionWithLoader =>
  Boolean(action.meta?.loader?.id);

export const loaderReducers = createReducer<LoaderState>({}, (builder) => {
  builder
    .addCase(clearLoader, (state, { payload }) => {
      delete state[payload.id];
    })
    .addMatcher(hasLoader, (draft, { meta: { loader } }) => {
      // Every message has an entry, and drafts of so many take longer than all else that is done here.
      const state = original(draft) as LoaderState;
      const previous = state[loader.id];
      const hasEnded = loader.status === LoaderStatus.SUCCESS || loader.status === LoaderStatus.FAILURE;
      const loadingCounter = (previous?.loadingCounter ?? 0) + (hasEnded ? -1 : 1);
      return { ...state, [loader.id]: { ...previous, ...loader, loadingCounter } };
    });
});
