export { DraftStateActions } from './actions';
export { type BegunCorrection, getCorrectionId } from './corrections';
export { draftSagas } from './otherTabs';
export { selectBegun, selectDraft, selectKeptAnswer, selectKeptAnswered, selectKeptFiles } from './selectors';
export { DRAFT_STORAGE_KEY, draftReducer } from './state';
export type * from './types';
export { useBegun } from './useBegun';
