import type { RawProperty, Stored } from 'shared/core/backend/raw';
import type { Column } from '../../makers';
import { isLock, isLocked, isOutermostLock } from '../../projections/recordLocks';
import { describeChange, isEmpty, type Properties, storeChanges } from '../../projections/records';
import { type PropertyInputs, toStoredProperty } from '../recordProperties';
import { isGranted } from '../rights';
import type { CallContext } from '../types';
import type { OpenRecord } from './access';
import { tellKeptValues, titleOf } from './keptValues';
import { addLogs, renameInLogs } from './logs';

type Property = Stored<RawProperty>;

export const authorOf = ({ createId, now, user }: CallContext) => ({ userId: user.userId, at: now, createId });

const isAutomated = (definition: object) => 'automation' in definition && definition.automation !== undefined;

/** A form with what it holds until now. */
export type Filled = { places: OpenRecord['places']; properties: Properties; poolId: string };

/** Unlocking is for those who could also delete the record, and goes from the outside in. */
function unlock(context: CallContext, { places, poolId, ...filled }: Filled, values: Properties): Properties {
  const properties = { ...filled.properties };
  if (!isGranted(context, poolId, 'Record.delete')) return properties;
  for (const [key, value] of Object.entries(values)) {
    const place = places.get(key);
    const isUnlocking = place && isLock(place.column) && value.value !== true;
    if (isUnlocking && isOutermostLock(place, properties)) properties[key] = value;
  }
  return properties;
}

/**
 * The office may have taken choices off the list while somebody without network made theirs. Those that the record has
 * already stay in it, out of sight.
 */
function splitChoices({ definition }: Column, oldValue: Property | undefined, newValue: Property) {
  if (definition.type !== 'select' || newValue.columnType !== 'select') return { offered: newValue };
  const { value } = newValue;
  const known = new Set(Object.keys(definition.options));
  if (oldValue?.columnType === 'select') for (const key of oldValue.value ?? []) known.add(key);
  const gone = value?.filter((key) => !known.has(key)) ?? [];
  if (gone.length === 0) return { offered: newValue };
  const offered = value?.filter((key) => known.has(key)) ?? [];
  // Nobody has asked for an empty field.
  return {
    offered: offered.length > 0 ? { ...newValue, value: offered } : undefined,
    gone: { ...newValue, value: gone },
  };
}

/** Tells what may be written from what may not: because of a lock that stood before, or for want of a column or choice. */
export function sortValues(context: CallContext, filled: Filled, inputs: PropertyInputs) {
  const accepted: Record<string, Property> = {};
  const refused: Record<string, Property> = {};
  const values = Object.fromEntries(
    Object.entries(inputs).map(([key, input]) => [key, toStoredProperty(input, authorOf(context))]),
  );
  const unlocked = unlock(context, filled, values);
  for (const [key, value] of Object.entries(values)) {
    const place = filled.places.get(key);
    if (place && isAutomated(place.column.definition)) continue;
    const hasPlace = place?.column.definition.type === value.columnType;
    if (hasPlace && !describeChange(place, filled.properties[key], value)) continue;
    if (hasPlace && (unlocked[key] === value || !isLocked(place, unlocked))) {
      const { offered, gone } = splitChoices(place.column, filled.properties[key], value);
      if (offered) accepted[key] = offered;
      if (gone) refused[key] = gone;
    } else if (hasPlace || !isEmpty(value)) refused[key] = value;
  }
  return { accepted, refused };
}

/** Whatever else colleagues have changed in the record meanwhile stays theirs. */
export function editRecord(context: CallContext, opened: OpenRecord, inputs: PropertyInputs): void {
  const { places, record } = opened;
  const { poolId, properties } = record;
  if (opened.isDeleted) {
    const values = Object.entries(inputs).map(([key, input]) => [key, toStoredProperty(input, authorOf(context))]);
    tellKeptValues(context, opened, Object.fromEntries(values));
    return;
  }
  const { accepted, refused } = sortValues(context, { places, poolId, properties }, inputs);
  changeRecord(context, opened, accepted);
  tellKeptValues(context, opened, refused);
}

/** Raises the record's time even if nothing is new: the client waits for it. */
export function changeRecord(context: CallContext, opened: OpenRecord, values: Properties): void {
  if (opened.isDeleted) return;
  const { id, record, schema, places } = opened;
  const changed = storeChanges(context.documents, id, record, places, values, authorOf(context));
  const title = titleOf(changed);
  if (title && title !== titleOf(record)) renameInLogs(context, id, title);
  const box = schema.highlightedCheckbox ?? '';
  const isDone = changed.properties[box]?.value === true;
  if (isDone === (record.properties[box]?.value === true)) return;
  const type = isDone ? 'folderCompleted' : 'folderUnchecked';
  addLogs(context, record.roomId, [{ type, ...describeRecord(opened, title) }]);
}

export const describeRecord = ({ id, record, schema }: Omit<OpenRecord, 'places'>, folderName = titleOf(record)) => ({
  folderId: id,
  folderName,
  schemaId: record.schemaId,
  schemaName: schema.name,
  relatedRessourceDeleted: false,
});
