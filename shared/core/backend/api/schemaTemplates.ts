/*
 * Puts template requests into the back end's form and its answers into the domain's. Modifiers go
 * out through `toRawModifier`, rendered records come back through `toRecord`. Inside the exported
 * object a bare name such as `addSchemaTemplate` means the bound call above, not the method of
 * that name.
 */
import type { SchemaTemplateModifier } from '../../domain/record/templates';
import type { ModularRecord } from '../../domain/record/types';
import { uuid } from '../../runtime/device';
import type { Payload } from '../callApi';
import { toRecord } from '../normalisers/records';
import { toRawModifier } from '../normalisers/templates';
import { givesResult } from './answers';

const addSchemaTemplate = givesResult('addSchemaTemplate');
const editSchemaTemplate = givesResult('editSchemaTemplate');
const renderSchemaTemplate = givesResult('renderSchemaTemplate');

type NewTemplate = { schemaId: string; name: string; modifiers: readonly SchemaTemplateModifier[] };
type TemplateEdition = { id: string; name?: string; modifiers?: readonly SchemaTemplateModifier[] };

export const schemaTemplateApi = {
  addSchemaTemplate: ({ schemaId, name, modifiers }: NewTemplate) =>
    addSchemaTemplate({ schemaId, name, modifiers: modifiers.map(toRawModifier) }),
  deleteSchemaTemplate: givesResult('deleteSchemaTemplate'),
  // Without modifiers `undefined` is passed on, while an empty list stays a list, so the two
  // remain distinct.
  editSchemaTemplate: ({ id, name, modifiers }: TemplateEdition) =>
    editSchemaTemplate({ id, name, modifiers: modifiers?.map(toRawModifier) }),
  /** The records don't exist yet: they get ids of this device. */
  async renderSchemaTemplate(payload: Payload<'renderSchemaTemplate'>): Promise<ModularRecord[]> {
    const records = await renderSchemaTemplate(payload);
    // The new id stands after the spread, so it wins over one that the record carries.
    return records.map((record) => toRecord({ ...record, id: uuid() }));
  },
};
