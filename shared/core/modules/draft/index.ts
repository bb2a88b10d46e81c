export { DraftStateActions } from './actions';
export { selectDraft } from './selectors';
export { draftReducer } from './state';
export type * from './types';
