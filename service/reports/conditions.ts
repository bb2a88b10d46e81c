/*
 * Turns a form's schema, a record's properties and a condition into the shapes that the shared
 * executeCondition takes, and hands back its verdict. createConditionCheck works in three stages,
 * once per form, once per record and once per condition, so that the earlier conversions are
 * reused. Tree, values and conditions all pass through toType, which gives them the app's names
 * for column types.
 */
import type { RawCondition, Stored } from 'shared/core/backend/raw';
import { executeCondition } from 'shared/core/domain/condition';
import type { FieldsOf } from '../documents/typedDocuments';
import type { SchemaElement, Section } from '../makers';
import type { Properties } from '../projections/records';

type Arguments = Parameters<typeof executeCondition>;
type Condition = Stored<RawCondition>;

/** The app tells columns for one choice from those for several, where the documents have one type. */
const toType = (type: string, isMultiple: boolean | undefined): string => {
  if (type === 'roomProperty') return 'roomMembers';
  return type === 'select' ? (isMultiple ? 'selectMultiple' : 'selectSingle') : type;
};

/**
 * Copies each level on the way down, so the stored schema keeps its own type names.
 */
function toTree(element: SchemaElement): object {
  if (element.elementType === 'column') {
    const { definition } = element;
    return { ...element, type: toType(definition.type, definition.type === 'select' && definition.allowMultiple) };
  }
  const elements = Object.entries(element.elements).map(([key, inner]) => [key, toTree(inner)]);
  return { ...element, elements: Object.fromEntries(elements) };
}

function toCondition(condition: Condition): object {
  if (condition.type === 'composite') return { ...condition, conditions: condition.conditions.map(toCondition) };
  if (!('value' in condition) || !condition.value) return condition;
  const { predicate, value } = condition;
  // The predicate decides for a select: `is` and `isNot` make it selectSingle, any other predicate
  // selectMultiple. A metadata condition counts as multiple whatever its predicate.
  const isMultiple = condition.type === 'metadata' || (predicate !== 'is' && predicate !== 'isNot');
  return { ...condition, value: { ...value, columnType: toType(value.columnType, isMultiple) } };
}

const isMultiple = (element: SchemaElement): [key: string, isMultiple: boolean][] =>
  element.elementType === 'section'
    ? Object.values(element.elements).flatMap(isMultiple)
    : [[element.key, element.definition.type === 'select' && element.definition.allowMultiple === true]];

/** Answers as the app does whether a condition holds for a record, so that a report shows what its form shows. */
export function createConditionCheck(root: Section) {
  const tree = toTree(root) as Arguments[0];
  // The columns of all nested sections in one flat map. A property whose column isn't in the
  // schema finds nothing here, and a select then counts as selectSingle.
  const multiple = new Map(isMultiple(root));
  return (properties: Properties, room: FieldsOf<'rooms'> | undefined) => {
    const context = {
      room: room && { isArchivedForAll: room.isArchivedForAll, record: { properties: room.record.properties } },
    } as Arguments[1];
    const typed = Object.entries(properties).map(([key, property]) => [
      key,
      { ...property, columnType: toType(property.columnType, multiple.get(key)) },
    ]);
    const values = Object.fromEntries(typed) as Arguments[3];
    // No condition counts as one that holds.
    return (condition: Condition | undefined): boolean =>
      !condition || executeCondition(tree, context, {}, values, toCondition(condition) as Arguments[4], 'folder');
  };
}
