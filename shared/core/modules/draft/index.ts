export { DraftStateActions } from './actions';
export { selectDraft, selectKeptAnswer, selectKeptAnswered, selectKeptFiles } from './selectors';
export { draftReducer } from './state';
export type * from './types';
