export { DetailsEditorBox } from './DetailsEditorBox';
export { EditorsUtils } from './EditorsUtils';
export { EMPTY_LOCKED_RECORD_PLACEHOLDER, formatDateCell, modularColumnIsUpdateable } from './helpers';
export { ModularDetailsFactory, type ModularDetailsFactoryProps } from './ModularDetailsFactory';
export type * from './types';
