import type { ZColumnType } from 'shared/core/domain/schema';
import { DateEditor } from './dateEditor';
import { CurrencyEditor, LongTextEditor, NumberEditor, ShortTextEditor } from './fieldEditors';
import { SelectEditor } from './listEditor';
import type { ModularEditor } from './types';
import { UserEditor } from './userEditor';

/** One place for each column type. Attachments have an editor of their own kind, and need the screen's help. */
const editors: { readonly [Type in ZColumnType]?: ModularEditor<Type> } = {
  automatedAutoIncrement: ShortTextEditor,
  currency: CurrencyEditor,
  date: DateEditor,
  longText: LongTextEditor,
  number: NumberEditor,
  selectMultiple: SelectEditor,
  selectSingle: SelectEditor,
  shortText: ShortTextEditor,
  user: UserEditor,
};

const getEditor = (type: ZColumnType) => editors[type] as ModularEditor | undefined;

/** Which editor a column gets. */
export const EditorsUtils = {
  editors,
  getEditor,
  editorExists: (type: ZColumnType): boolean => type === 'attachment' || getEditor(type) !== undefined,
};
