import { injectReducer, injectSaga } from '../../runtime/store';
import { planningAssignationDetailsReducer, planningResourcesReducer } from './state';
import { PLANNING_ASSIGNATION_DETAILS_REDUCER_NAME, PLANNING_RESOURCES_REDUCER_NAME } from './types';
import { assignationDetailsSagas, resourceSagas } from './workflows';

let isInjected = false;

/** Adds the planning to the store, for the first screen that needs it. Most people never open one. */
export function injectPlanning(): void {
  if (isInjected) return;
  isInjected = true;
  injectReducer(PLANNING_RESOURCES_REDUCER_NAME, planningResourcesReducer);
  injectSaga(resourceSagas);
  injectReducer(PLANNING_ASSIGNATION_DETAILS_REDUCER_NAME, planningAssignationDetailsReducer);
  injectSaga(assignationDetailsSagas);
}
