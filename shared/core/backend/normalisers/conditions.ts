/*
 * Converts trees of conditions between the app and the back end. On the way in, readCondition and
 * readComposite call each other down the tree; on the way out, toRawCondition calls itself. The
 * reader for metadata values is handed down as a parameter, because a room's labels need another
 * reading than the conditions of workflows. A condition of an unknown type becomes undefined in
 * either direction.
 */
import type { CompositeCondition, Condition } from '../../domain/condition/types';
import type { ModularRecordProperty } from '../../domain/record/types';
import type { RawCompositeCondition, RawCondition, RawPropertyInput } from '../raw';
import type { Given } from '../raw/calls';
import { readList } from './reading';
import { toProperty, toRawProperty } from './records';

type ReadValue = (predicate: string, value: RawPropertyInput) => ModularRecordProperty | undefined;

/** The back end has one type for single and multiple choices. The predicate tells which of them is compared. */
const toValue: ReadValue = (predicate, property) =>
  property.columnType === 'select' && (predicate === 'is' || predicate === 'isNot')
    ? { columnType: 'selectSingle', value: property.value }
    : toProperty(property);

function readCondition(raw: RawCondition, readMetadataValue: ReadValue): Condition | undefined {
  switch (raw.type) {
    case 'composite':
      return readComposite(raw, readMetadataValue);
    case 'standalone-record':
      return { type: raw.type, columnKey: raw.columnKey, predicate: raw.predicate };
    case 'couple-record': {
      const { type, columnKey, predicate } = raw;
      // Record values go through toValue whichever reader was handed in: that reader is for
      // metadata alone.
      const value = toValue(predicate, raw.value);
      // A comparison needs its value, so the whole condition is given up when the value can't be
      // read. In the metadata case below the value may be absent, and the condition stays without
      // it.
      return value && { type, columnKey, predicate, value };
    }
    case 'metadata': {
      const { type, predicate, value } = raw;
      return { type, predicate, value: value && readMetadataValue(predicate, value) };
    }
    case 'standalone-metadata':
      return { type: raw.type, predicate: raw.predicate };
    default:
      return undefined;
  }
}

/**
 * readCondition mentions this constant above its definition. That works because neither of them
 * runs while the module loads.
 */
const readComposite = (
  { operator, conditions }: Pick<RawCompositeCondition, 'operator' | 'conditions'>,
  readMetadataValue: ReadValue,
): CompositeCondition => ({
  type: 'composite',
  operator,
  conditions: readList(conditions, (condition) => readCondition(condition, readMetadataValue)),
});

/** A composite comes out whatever the top node calls itself. */
export const normalizeCompositeCondition = (condition: RawCompositeCondition): CompositeCondition =>
  // Several of a room's labels can be chosen, so its choices always count as multiple.
  readComposite(condition, (_predicate, value) => toProperty(value));

/**
 * Metadata is read by toValue as well: a 'select' compared by 'is' becomes a selectSingle, while
 * normalizeCompositeCondition leaves the same value to toProperty.
 */
const toCondition = (condition: RawCondition) => readCondition(condition, toValue);

/**
 * This overload promises callers that a composite never comes out as undefined, which holds
 * because its case below returns an object even when no child is left.
 */
function toRawCondition(condition: CompositeCondition): Given<RawCompositeCondition>;
function toRawCondition(condition: Condition): Given<RawCondition> | undefined;
function toRawCondition(condition: Condition): Given<RawCondition> | undefined {
  switch (condition.type) {
    case 'composite': {
      const { type, operator, conditions } = condition;
      // A child without a raw form becomes an empty array, which flatMap dissolves: of three
      // children with one unknown, two remain, in their order.
      return { type, operator, conditions: conditions.flatMap((child) => toRawCondition(child) ?? []) };
    }
    case 'standalone-record':
      return { type: condition.type, columnKey: condition.columnKey, predicate: condition.predicate };
    case 'couple-record': {
      const { type, columnKey, predicate, value } = condition;
      return { type, columnKey, predicate, value: toRawProperty(value) };
    }
    case 'metadata': {
      const { type, predicate, value } = condition;
      return { type, predicate, value: value && toRawProperty(value) };
    }
    case 'standalone-metadata':
      return { type: condition.type, predicate: condition.predicate };
    default:
      return undefined;
  }
}

/** Between the app's conditions and those of the back end. */
export const WorkflowConversion = { toRawCondition, toValue, toCondition };
