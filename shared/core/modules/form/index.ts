export * from './actions';
export {
  kizeoConfigurationsLoaded,
  kizeoFormLoaderId,
  kizeoFormsLoaded,
  kizeoFormsLoadingFailure,
  loadKizeoForms,
  stopLoadingKizeoForms,
} from './candidateForms';
export * from './selectors';
export { formReducers } from './state';
export type * from './types';
export { formSagas } from './workflows';
