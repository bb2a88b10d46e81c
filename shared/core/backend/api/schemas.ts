import type { Payload } from '../callApi';
import { givesResult, givesUpdateTime, toUpdateTime } from './answers';

const addSchemaSection = givesResult('addSchemaSection');
const editSchemaSection = givesUpdateTime('editSchemaSection');

type SectionEdition = { schemaId: string; key: string; edits: { name?: string; color?: string } };

export const schemaApi = {
  async addSchemaSection(payload: Payload<'addSchemaSection'>) {
    const result = await addSchemaSection(payload);
    return { key: result.key, ...toUpdateTime(result) };
  },
  deleteSchema: givesResult('deleteSchema'),
  deleteSchemaColumn: givesUpdateTime('deleteSchemaColumn'),
  duplicateElement: givesUpdateTime('duplicateElement'),
  editSchema: givesUpdateTime('editSchema'),
  editSchemaElementDescription: givesUpdateTime('editSchemaElementDescription'),
  editSchemaSection: ({ schemaId, key, edits: { name, color } }: SectionEdition) =>
    editSchemaSection({ schemaId, key, name, color }),
  hideSchemaForRoom: givesUpdateTime('hideSchemaForRoom'),
  moveSchemaElement: givesUpdateTime('moveSchemaElement'),
  reorderSchema: givesResult('reorderSchema'),
  setPoolSchemaHighlightedCheckbox: givesUpdateTime('setPoolSchemaHighlightedCheckbox'),
  setSchemaDefaultVisibility: givesUpdateTime('setSchemaDefaultVisibility'),
  showSchemaForRoom: givesUpdateTime('showSchemaForRoom'),
};
