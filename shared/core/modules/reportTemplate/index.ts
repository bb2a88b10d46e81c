export * from './actions';
export * as actions from './actions';
export * from './loaders';
export {
  ReportTemplateOptimisticActions,
  ReportTemplateOptimisticOperations,
  ReportTemplateOptimisticSelector,
} from './optimisticBundle';
export * as ReportTemplateSelectors from './selectors';
export * as selectors from './selectors';
export { reportTemplateReducers } from './state';
export type * from './types';
export { reportTemplateSagas } from './workflows';
