export * from './actions';
export { taskTemplateSaga } from './workflows';
