export {
  getGeolocatedModularFolderAttachments,
  getIndexedGeolocatedModularFolderCarouselItems,
  getModularFolderAttachmentColumn,
  getModularFolderAttachments,
} from './attachments';
export { optimisticallyCreateIncrementTitle } from './creation';
export * from './geolocations';
export {
  applyRecordUpdate,
  cleanRecordPropertiesForNetwork,
  getModularRecordTitle,
  hasModularRecordTitle,
  hasTitleProperty,
} from './properties';
export * as ModularRecordUtils from './recordUtils';
/** Between the app's columns and values and those of the back end. */
export * as ZSchemaConversion from './schemaConversion';
export * from './summary';
export * from './templates';
export type * from './types';
