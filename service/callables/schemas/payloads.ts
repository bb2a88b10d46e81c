/*
 * Checks the column definitions and visibility conditions that clients send, and turns checked
 * conditions into the form that is stored. These are separate steps: a date in a condition can
 * still be text after parsing, so toStoredCondition has to run before the condition is written.
 */
import type { RawColumnDefinition, RawCompositeCondition, RawCondition, Stored } from 'shared/core/backend/raw';
import type { Received } from 'shared/core/backend/raw/calls';
import { type ZodType, z } from 'zod';
import { documentId, listOf, shortText } from '../payloads';
import { propertyInput } from '../recordProperties';

const option = z.object({ label: shortText, color: z.string().max(32), index: z.number() });
/**
 * The parameter is a union, so the result is typed as either behavior although only the one passed
 * in is accepted at run time. Both uses therefore cast it back to their own.
 */
const automationOf = (behavior: 'createdAt' | 'createdBy') => z.object({ behavior: z.literal(behavior) }).optional();

/** A column's type with its settings. */
export const definition: ZodType<RawColumnDefinition> = z.discriminatedUnion('type', [
  z.object({
    type: z.literal('attachment'),
    mode: z.enum(['gallery', 'list']),
    photoQualityHD: z.boolean().optional(),
  }),
  z.object({
    type: z.literal('checkbox'),
    mode: z.literal('completion').optional(),
    isLockingSection: z.boolean().optional(),
  }),
  z.object({ type: z.literal('currency') }),
  z.object({
    type: z.literal('date'),
    displayTime: z.boolean().optional(),
    automation: automationOf('createdAt') as ZodType<{ behavior: 'createdAt' } | undefined>,
  }),
  z.object({ type: z.literal('geolocation') }),
  z.object({ type: z.literal('join'), collection: shortText.optional() }),
  z.object({ type: z.literal('longText') }),
  z.object({ type: z.literal('number'), symbol: shortText.optional() }),
  z.object({
    type: z.literal('select'),
    allowMultiple: z.boolean().optional(),
    allowColor: z.boolean().optional(),
    options: z.record(documentId, option),
  }),
  z.object({
    type: z.literal('shortText'),
    automation: z.object({ behavior: z.literal('autoIncrement'), prefix: shortText }).optional(),
  }),
  z.object({ type: z.literal('signature') }),
  z.object({
    type: z.literal('user'),
    allowMultiple: z.boolean().optional(),
    automation: automationOf('createdBy') as ZodType<{ behavior: 'createdBy' } | undefined>,
  }),
]);

const predicate = shortText;
/**
 * z.lazy puts off reading anyCondition until something is parsed. Read directly, the constant
 * would not be initialized yet and loading the module would throw.
 */
const composite = z.object({
  type: z.literal('composite'),
  operator: z.enum(['and', 'or']),
  conditions: listOf(z.lazy(() => anyCondition)),
});
/**
 * The type is written out because the schema contains itself through composite, which TypeScript
 * cannot infer.
 */
const anyCondition: ZodType<Received<RawCondition>> = z.discriminatedUnion('type', [
  composite,
  z.object({ type: z.literal('standalone-record'), columnKey: documentId, predicate }),
  z.object({ type: z.literal('couple-record'), columnKey: documentId, predicate, value: propertyInput }),
  z.object({ type: z.literal('metadata'), predicate, value: propertyInput.optional() }),
  z.object({ type: z.literal('standalone-metadata'), predicate }),
]);

/** When an element of a schema shows. */
export const condition = composite as ZodType<Received<RawCompositeCondition>>;

/**
 * The column type decides, not the look of the text: '2024-05-01' becomes a Date under date, but
 * stays text under shortText.
 */
const toStoredValue = <Value extends { columnType: string; value?: unknown }>(value: Value) =>
  value.columnType === 'date' && typeof value.value === 'string' ? { ...value, value: new Date(value.value) } : value;

function toStored(given: Received<RawCondition>): Stored<RawCondition> {
  if (given.type === 'composite') return toStoredCondition(given);
  // Kinds without a value, and a metadata condition that leaves it out, are handed on as the same
  // object.
  if (!('value' in given) || !given.value) return given as Stored<RawCondition>;
  return { ...given, value: toStoredValue(given.value) } as Stored<RawCondition>;
}

/**
 * Calls toStored for each child, which comes back here for a nested composite, so dates at every
 * depth are converted.
 */
export const toStoredCondition = (given: Received<RawCompositeCondition>): Stored<RawCompositeCondition> => ({
  ...given,
  conditions: given.conditions.map(toStored),
});
