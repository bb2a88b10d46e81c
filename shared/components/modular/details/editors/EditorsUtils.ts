/*
 * Ties each column type to the component that shows or edits its value, and tells whether a type
 * has one. The factory looks up a component by the column's type and renders it, so a type without
 * an entry gets no editor.
 */
import type { ZColumnType } from 'shared/core/domain/schema';
import { AutomatedCreatedAtEditor, AutomatedCreatedByEditor } from './automatedEditors';
import { CheckboxEditor } from './checkboxEditor';
import { DateEditor } from './dateEditor';
import { CurrencyEditor, LongTextEditor, NumberEditor, ShortTextEditor } from './fieldEditors';
import { SelectEditor } from './listEditor';
import { LocationEditor } from './locationEditor';
import { SignatureEditor } from './signatureEditor';
import type { ModularEditor } from './types';
import { UserEditor } from './userEditor';

/** One place for each column type. Attachments have an editor of their own kind, and need the screen's help. */
const editors: { readonly [Type in ZColumnType]?: ModularEditor<Type> } = {
  automatedAutoIncrement: ShortTextEditor,
  automatedCreatedAt: AutomatedCreatedAtEditor,
  automatedCreatedBy: AutomatedCreatedByEditor,
  checkbox: CheckboxEditor,
  currency: CurrencyEditor,
  date: DateEditor,
  geolocation: LocationEditor,
  longText: LongTextEditor,
  number: NumberEditor,
  selectMultiple: SelectEditor,
  selectSingle: SelectEditor,
  shortText: ShortTextEditor,
  signature: SignatureEditor,
  user: UserEditor,
};

/**
 * The map is partial, so undefined stays possible. The cast drops the link between a type and its
 * editor's props.
 */
const getEditor = (type: ZColumnType) => editors[type] as ModularEditor | undefined;

/** Which editor a column gets. */
export const EditorsUtils = {
  editors,
  getEditor,
  // Attachment is named because the map has no entry for it and the lookup alone would answer
  // false.
  editorExists: (type: ZColumnType): boolean => type === 'attachment' || getEditor(type) !== undefined,
};
