export { EMPTY_DISABLE_PLACEHOLDER, ListEditor } from './ListEditor';
export { SelectEditor } from './SelectEditor';
export { SearchHeader, SimpleSearchHeader } from './searchHeaders';
export type { ListEditorItem, ListEditorProps } from './types';
