import type { RawPropertyToSend } from '../../backend/normalisers/records';
import type { ModularRecord, ModularRecordProperty } from './types';

/** The values of one record that a template makes. As stored, until the template is rendered or edited. */
export type SchemaTemplateModifier = Record<string, ModularRecordProperty | RawPropertyToSend>;

/** A set of records to create in one go. */
export type SchemaTemplate = {
  id: string;
  schemaId: string;
  poolId: string;
  name: string;
  modifiers: SchemaTemplateModifier[];
  /** The records as the back end would make them now, while the template is applied or edited. */
  rendered?: readonly ModularRecord[];
};

/** Writes rendered values into the template, in place: a modifier for each record. */
export function applyRenderUpdatesToSchemaTemplate(
  rendered: readonly ModularRecord[],
  { modifiers }: Pick<SchemaTemplate, 'modifiers'>,
): void {
  modifiers.splice(rendered.length);
  for (const [index, { properties }] of rendered.entries()) {
    const modifier = modifiers[index] ?? { title: { columnType: 'shortText', value: '' } };
    for (const [key, { columnType, value }] of Object.entries(properties)) {
      modifier[key] = { columnType, value } as ModularRecordProperty;
    }
    modifiers[index] = modifier;
  }
}
