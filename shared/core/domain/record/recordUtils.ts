export { getValidAttachmentColumn } from './attachments';
export { create, fillAutomatedUserValues } from './creation';
export * from './locks';
export { findColumn, getPropertyField, getRecordField } from './properties';
