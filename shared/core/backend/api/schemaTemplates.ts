import { givesResult } from './answers';

export const schemaTemplateApi = {
  deleteSchemaTemplate: givesResult('deleteSchemaTemplate'),
};
