/*
 * Reads report templates and schema templates, and prepares the modifiers of schema templates for
 * sending. Report templates are read first, then grouped by schema, because their places count
 * within one schema only. Modifiers take a shorter path: reading decodes just their timestamps, so
 * some properties keep their stored form, and toRawModifier has to tell those from the rest.
 */
import type { SchemaTemplate, SchemaTemplateModifier } from '../../domain/record/templates';
import type { ModularRecordProperty } from '../../domain/record/types';
import type { ReportFormat, ReportTemplate, ReportTemplateVariant } from '../../domain/schema/reportTemplate';
import { orderByIndex } from '../../domain/schema/walks';
import { decodeFirebaseTimestamps, parseDate } from '../../runtime/helpers';
import type { RawReportTemplate, RawSchemaTemplate } from '../raw';
import { normalizeFileReference } from './attachments';
import { readSnapshots, type Snapshot } from './reading';
import { type RawPropertyToSend, toRawProperty } from './records';

/**
 * Any format but xlsx reads as docx, so a stored pdf gives docx.
 */
export const readReportFormat = (format: ReportFormat): ReportFormat => (format === 'xlsx' ? 'xlsx' : 'docx');

/**
 * A default template has its format on itself, a custom one on its file. Every variant other than
 * default is read as custom and so needs a file.
 */
const readVariant = (data: RawReportTemplate): ReportTemplateVariant =>
  data.variant === 'default'
    ? { variant: 'default', format: readReportFormat(data.format) }
    : {
        variant: 'custom',
        name: data.name,
        format: readReportFormat(data.file.format),
        file: normalizeFileReference(data.file),
      };

/** Reordering counts on places without gaps and doubles. Templates that have them are given their places anew. */
function repairIndexes(schemaId: string, templates: ReportTemplate[]): ReportTemplate[] {
  // Sorts a copy, since sort would reorder the caller's array.
  const ordered = [...templates].sort(orderByIndex);
  // Sound places return the templates in the order they came, not sorted, so callers can't count
  // on the order of the result.
  if (ordered.every((template, index) => template.index === index)) return templates;
  console.warn(`normalizeTemplates :: found incorrect indexes for templates of schema ${schemaId}`);
  return ordered.map((template, index) => ({ ...template, index }));
}

export function normalizeTemplates(snapshots: readonly Snapshot<RawReportTemplate>[]): ReportTemplate[] {
  const templates = readSnapshots(
    snapshots,
    (id, data): ReportTemplate => ({
      id,
      poolId: data.poolId,
      schemaId: data.schemaId,
      index: data.index,
      enabled: data.enabled,
      updatedAt: parseDate(data.updatedAt),
      ...readVariant(data),
    }),
  );
  // A set keeps the order of insertion, so the groups follow the first appearance of each schema.
  const schemaIds = new Set(templates.map(({ schemaId }) => schemaId));
  return Array.from(schemaIds).flatMap((schemaId) =>
    repairIndexes(
      schemaId,
      templates.filter((template) => template.schemaId === schemaId),
    ),
  );
}

export const normalizeSchemaTemplates = (snapshots: readonly Snapshot<RawSchemaTemplate>[]) =>
  readSnapshots(
    snapshots,
    (id, { schemaId, poolId, name, modifiers }): SchemaTemplate => ({
      id,
      schemaId,
      poolId,
      name,
      modifiers: decodeFirebaseTimestamps(modifiers),
    }),
  );

/**
 * These two column types mark properties that are already in the form to send. Converting them
 * once more is what toRawModifier avoids.
 */
const isStored = (property: ModularRecordProperty | RawPropertyToSend): property is RawPropertyToSend =>
  property.columnType === 'select' || property.columnType === 'roomProperty';

export const toRawModifier = (modifier: SchemaTemplateModifier): Record<string, RawPropertyToSend> =>
  Object.fromEntries(
    Object.entries(modifier).map(([key, property]) => [key, isStored(property) ? property : toRawProperty(property)]),
  );
