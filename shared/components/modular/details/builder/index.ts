export { type ElementGroup, gatherElementsFromSection } from './gatherElementsFromSection';
export type { ModularDetailsParameters, ModularRecordChange } from './types';
export { useModularDetails } from './useModularDetails';
