import type { ZColumnType } from 'shared/core/domain/schema';
import type { ModularEditor } from './types';

/** One place for each column type. Attachments have an editor of their own kind, and need the screen's help. */
const editors: { readonly [Type in ZColumnType]?: ModularEditor<Type> } = {};

const getEditor = (type: ZColumnType) => editors[type] as ModularEditor | undefined;

/** Which editor a column gets. */
export const EditorsUtils = {
  editors,
  getEditor,
  editorExists: (type: ZColumnType): boolean => type === 'attachment' || getEditor(type) !== undefined,
};
