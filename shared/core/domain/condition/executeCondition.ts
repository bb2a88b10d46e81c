/*
 * Decides whether a record meets a tree of conditions. Composites recurse into their children,
 * while other conditions name a predicate that is looked up in a table and then run. That lookup
 * narrows by collection or column type, then by the compared value's type, then by name. What
 * can't be resolved counts as false, and a predicate that isn't in its table also leaves a
 * warning.
 */
import type { ModularRecordProperties, ModularRecordProperty } from '../record/types';
import type { ZColumnType } from '../schema/columnTypes';
import { findColumn } from '../schema/search';
import type { SchemaSection } from '../schema/types';
import type { MetadataPredicate, RecordContext } from './predicates';
import { conditions, metadataConditions, sanitizeColumnType } from './tables';
import type { Condition } from './types';

type Collection = keyof typeof metadataConditions;

/** A stored text may also be the name of something that every object has. */
const find = <Predicate>(group: Readonly<Record<string, Predicate>> | undefined, name: string) =>
  group && Object.hasOwn(group, name) ? group[name] : undefined;

export const getMetadataCondition = (
  collection: Collection,
  valueType: ZColumnType,
  predicate: string,
): MetadataPredicate | undefined => find(metadataConditions[collection][valueType], predicate);

export const getStandaloneMetadataCondition = (
  collection: Collection,
  predicate: string,
): MetadataPredicate | undefined => find(metadataConditions[collection].standalone, predicate);

/** A condition of a later version, or of a column type that has changed since, doesn't hold. */
function refuse(what: string): false {
  console.warn(`${what} was written but does not exist`);
  return false;
}

/** Whether a condition holds for a record of the schema with that root section. */
export function executeCondition(
  section: SchemaSection,
  context: RecordContext,
  extra: object,
  properties: ModularRecordProperties,
  condition: Condition,
  collection: Collection,
): boolean {
  switch (condition.type) {
    // It holds, so it changes nothing under "and" but settles an "or".
    case 'draft':
      return true;
    case 'composite': {
      // Children are all evaluated before they are combined, so a missing predicate warns even
      // when a sibling already settles the result.
      const results = condition.conditions.map((child) =>
        executeCondition(section, context, extra, properties, child, collection),
      );
      // Without children, "and" holds and "or" doesn't. An operator that is neither gives false.
      if (condition.operator === 'and') return results.every(Boolean);
      return condition.operator === 'or' && results.some(Boolean);
    }
    case 'metadata': {
      const { predicate, value } = condition;
      // Without a value there is no column type to choose the group by.
      if (!value) return false;
      const found = getMetadataCondition(collection, value.columnType, predicate);
      return found ? found.check(context, extra, value) : refuse(`Metadata condition ${predicate}`);
    }
    case 'standalone-metadata': {
      const { predicate } = condition;
      const found = getStandaloneMetadataCondition(collection, predicate);
      return found ? found.check(context, extra) : refuse(`Standalone metadata condition ${predicate}`);
    }
    case 'standalone-record':
    case 'couple-record': {
      const { columnKey, predicate } = condition;
      const column = findColumn(section, columnKey);
      // A column gone from the schema fails here, even if the record still has a value for it.
      if (!column) return false;
      // A record with nothing stored for this column is checked with the schema's type and no
      // value, so predicates on emptiness still get an answer. Otherwise the type stored with the
      // value counts.
      const property: ModularRecordProperty = properties[columnKey] ?? { columnType: column.type };
      const { columnType } = property;
      const group = conditions[sanitizeColumnType(columnType)];
      if (condition.type === 'standalone-record') {
        const found = find(group?.standalone, predicate);
        return found ? found.check(property) : refuse(`Standalone condition ${columnType} ${predicate}`);
      }
      const { value } = condition;
      // Only the record's side is sanitized: a `currency` column compared with a `number` looks in
      // the `number` group, then under `number`.
      const found = find(group?.[value.columnType], predicate);
      return found ? found.check(property, value) : refuse(`Condition ${columnType} ${predicate} ${value.columnType}`);
    }
    default:
      return false;
  }
}
