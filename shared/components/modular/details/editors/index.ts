export { DetailsEditorBox } from './DetailsEditorBox';
export { DateTimePicker } from './dateEditor';
export { EditorsUtils } from './EditorsUtils';
export { EMPTY_LOCKED_RECORD_PLACEHOLDER, formatDateCell, modularColumnIsUpdateable } from './helpers';
export { SearchHeader, SimpleSearchHeader } from './listEditor';
export { ModularDetailsFactory, type ModularDetailsFactoryProps } from './ModularDetailsFactory';
export type * from './types';
export { getFriendlyUserLabel, useUserDropdownItems } from './userEditor';
