export { DraftStateActions } from './actions';
export { selectDraft, selectKeptAnswered } from './selectors';
export { draftReducer } from './state';
export type * from './types';
