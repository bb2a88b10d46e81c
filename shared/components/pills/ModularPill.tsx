/*
 * Shows what a record holds in one column, as a pill that is chosen by the column. It renders
 * nothing when the stored value doesn't fit the column's type, when the column can't be shown as a
 * pill, or when the renderer gives none.
 */
import { StyleSheet, View } from 'react-native';
import { toRawColumnType } from 'shared/core/backend/normalisers/columns';
import type { ModularRecordProperty } from 'shared/core/domain/record/types';
import type { SchemaColumn } from 'shared/core/domain/schema';
import { Spacing } from 'shared/uiKit';
import { getPillForColumn, isValidSchemaColumnForPills } from './renderers';
import type { PillContext, PillDisplayOptions } from './types';

type ModularPillProps = {
  schemaColumn: SchemaColumn;
  modularRecordProperty?: ModularRecordProperty;
  extraContext: PillContext;
  displayOptions?: PillDisplayOptions;
  compactRenderer?: boolean;
  withSpacer?: boolean;
};

/** The value of one column. */
export function ModularPill({
  schemaColumn,
  modularRecordProperty: stored,
  compactRenderer = false,
  withSpacer = false,
  ...context
}: ModularPillProps) {
  const { type: columnType } = schemaColumn;
  // A value may be left from when the column was of another type. Some types hold the same, as one and several choices.
  const isReadable = !stored || toRawColumnType(stored.columnType) === toRawColumnType(columnType);
  if (!isReadable || !isValidSchemaColumnForPills(schemaColumn)) return null;
  // Renderers get the value under the column's present type, even if it was stored under a related
  // one. Without a stored value, property is undefined and the renderer decides what to show.
  const property = stored && ({ ...stored, columnType } as ModularRecordProperty);
  const pill = getPillForColumn(compactRenderer, { ...context, schemaColumn, property });
  return pill ? <View style={[styles.cell, withSpacer && styles.spacer]}>{pill}</View> : null;
}

const styles = StyleSheet.create({
  cell: { flexShrink: 1 },
  spacer: { marginRight: Spacing.S8 },
});
