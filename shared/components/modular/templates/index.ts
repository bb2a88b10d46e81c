export { SelectChecklistTemplate } from './SelectChecklistTemplate';
export { useRealtimeSchemaTemplates } from './useRealtimeSchemaTemplates';
