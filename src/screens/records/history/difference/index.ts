export { getSimplifiedValuesFromModularRecordProperties } from './compare';
export { DifferenceLayout } from './renderers';
