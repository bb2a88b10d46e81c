export * from './actions';
export * as SchemaTemplateSelectors from './selectors';
export { schemaTemplateReducers } from './state';
export type * from './types';
export { schemaTemplateSaga } from './workflows';
