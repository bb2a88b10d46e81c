import type { ModularRecordProperty, ModularRecordValues } from 'shared/core/domain/record/types';
import type { ZColumnType } from 'shared/core/domain/schema';

type Value = ModularRecordValues[ZColumnType];

/** What a change of a value has brought and taken away. */
export type SimplifiedDifference = { valueType: ZColumnType; addedValue?: Value; removedValue?: Value };

/** Those that only one of the lists has, in its own order. */
function filterDifferenceAddedRemoved<Item>(
  after: readonly Item[] | null | undefined,
  before: readonly Item[] | null | undefined,
  keyOf: (item: Item) => string,
) {
  if (!after && !before) return {};
  const without = (list: readonly Item[] = [], others: readonly Item[] = []) => {
    const keys = new Set(others.map(keyOf));
    return list.filter((item) => !keys.has(keyOf(item)));
  };
  const [now, then] = [after ?? [], before ?? []];
  return { addedValue: without(now, then), removedValue: without(then, now) };
}

/** Of lists of choices and of files, only what differs. Of all others, the whole values. */
export function getSimplifiedValuesFromModularRecordProperties(
  before: ModularRecordProperty | undefined,
  after: ModularRecordProperty | undefined,
): SimplifiedDifference | undefined {
  if (!before) return after && { valueType: after.columnType, addedValue: after.value ?? undefined };
  if (!after) return { valueType: before.columnType, removedValue: before.value ?? undefined };
  if (before.columnType === 'selectMultiple' && after.columnType === 'selectMultiple') {
    return { valueType: 'selectMultiple', ...filterDifferenceAddedRemoved(after.value, before.value, (key) => key) };
  }
  if (before.columnType === 'attachment' && after.columnType === 'attachment') {
    return { valueType: 'attachment', ...filterDifferenceAddedRemoved(after.value, before.value, ({ id }) => id) };
  }
  if (before.columnType !== after.columnType) return undefined;
  return {
    valueType: before.columnType,
    addedValue: after.value ?? undefined,
    removedValue: before.value ?? undefined,
  };
}
