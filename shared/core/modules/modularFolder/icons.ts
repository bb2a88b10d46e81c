/*
 * Chooses the icon and colour that stand for a record. A highlighted checkbox in the schema
 * decides first, the schema's own icon comes second, and a question mark is shown when schema or
 * record is missing.
 */
import { getModularFolderHighlighedCheckboxValue } from '../../domain/record';
import type { ModularFolder, ModularRecordProperties } from '../../domain/record/types';
import { getSchemaIconName } from '../../domain/schema/icons';
import type { FolderSchema } from '../../domain/schema/types';

/** By the names of the design. */
export type ModularFolderIcon = { icon: string | undefined; color: 'BLUE_ZELFOR' | 'FONT_LOW_EMPHASIS' };

/**
 * The three constants are shared by all callers and frozen, so that nobody changes them for the
 * others.
 */
const checked: ModularFolderIcon = Object.freeze({ icon: 'round-checkbox-on-fill', color: 'BLUE_ZELFOR' });
const unchecked: ModularFolderIcon = Object.freeze({ icon: 'round-checkbox-unchecked', color: 'FONT_LOW_EMPHASIS' });
const unknown: ModularFolderIcon = Object.freeze({ icon: 'question-marker', color: 'FONT_LOW_EMPHASIS' });

/** Says whether the record is done. Nothing where no checkbox tells. */
export function getHighlighedCheckboxIconWithColor(
  highlightedCheckbox: string | undefined,
  properties: ModularRecordProperties,
): ModularFolderIcon | undefined {
  if (!highlightedCheckbox) return undefined;
  // A record that lacks the checkbox counts as unchecked, the same as one whose value is false.
  return getModularFolderHighlighedCheckboxValue(highlightedCheckbox, { properties })?.value ? checked : unchecked;
}

export function getModularFolderIconWithColor(
  schema: Pick<FolderSchema, 'highlightedCheckbox' | 'icon'> | undefined,
  record: Pick<ModularFolder, 'properties'> | undefined,
): ModularFolderIcon {
  // Comes first, because everything below reads from both.
  if (!schema || !record) return unknown;
  return (
    getHighlighedCheckboxIconWithColor(schema.highlightedCheckbox, record.properties) ?? {
      icon: getSchemaIconName(schema.icon),
      color: 'FONT_LOW_EMPHASIS',
    }
  );
}

export const getModularFolderIcon = (...of: Parameters<typeof getModularFolderIconWithColor>) =>
  getModularFolderIconWithColor(...of).icon;
