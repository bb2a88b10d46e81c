/*
 * Shows a record's creation date as read-only text with the column's icon, formatted as the
 * column's displayTime asks.
 */
import { View } from 'react-native';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { LabelWithIcon } from 'shared/uiKit';
import { formatDateCell } from '../helpers';
import type { ModularEditorProps } from '../types';
import { valueRow } from './valueRow';

/** When the record was made. */
export function AutomatedCreatedAtEditor({ editor, column }: ModularEditorProps<'automatedCreatedAt'>) {
  const date = formatDateCell(editor.value, column.displayTime);
  // Without a text there is no row, but the box that the factory drew around it stays.
  if (!date) return null;
  return (
    <View style={valueRow}>
      <LabelWithIcon iconName={ZSchemaUtils.getIcon(column)} label={date} color="FONT_HIGH_EMPHASIS" />
    </View>
  );
}
