import { createReducer, original, type UnknownAction } from '@reduxjs/toolkit';
import { clearLoader } from './actions';
import { type LoaderMeta, type LoaderState, LoaderStatus } from './types';

type ActionWithLoader = UnknownAction & { meta: LoaderMeta };

const hasLoader = (action: UnknownAction & { meta?: Partial<LoaderMeta> }): action is ActionWithLoader =>
  Boolean(action.meta?.loader?.id);

/**
 * Every message that is sent has an entry, and drafts of so many take longer than all else that is done here. What is
 * frozen isn't looked through for drafts.
 */
const getPlain = (draft: LoaderState) => original(draft) as LoaderState;

export const loaderReducers = createReducer<LoaderState>({}, (builder) => {
  builder
    .addCase(clearLoader, (draft, { payload }) => {
      const state = getPlain(draft);
      if (!state[payload.id]) return undefined;
      const { [payload.id]: _cleared, ...others } = state;
      return Object.freeze(others);
    })
    .addMatcher(hasLoader, (draft, { meta: { loader } }) => {
      const state = getPlain(draft);
      const previous = state[loader.id];
      const hasEnded = loader.status === LoaderStatus.SUCCESS || loader.status === LoaderStatus.FAILURE;
      const loadingCounter = (previous?.loadingCounter ?? 0) + (hasEnded ? -1 : 1);
      return Object.freeze({ ...state, [loader.id]: Object.freeze({ ...previous, ...loader, loadingCounter }) });
    });
});
