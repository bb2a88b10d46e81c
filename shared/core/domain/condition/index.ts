export { valueIsEmpty } from './comparisons';
export { executeCondition, getMetadataCondition, getStandaloneMetadataCondition } from './executeCondition';
export type { ConditionPredicate, MetadataPredicate, PredicateGroup, RecordContext } from './predicates';
export { longuestNonTemplatedText, normalizeSoughtText, normalizeTextForSearch, removeDiacritics } from './searchText';
export {
  conditions,
  metadataConditions,
  sanitizeColumnType,
  selectMultipleCondition,
  selectSingleCondition,
} from './tables';
export type * from './types';
