export {
  getGeolocatedModularFolderAttachments,
  getIndexedGeolocatedModularFolderCarouselItems,
  getModularFolderAttachmentColumn,
  getModularFolderAttachments,
} from './attachments';
export { isIncrementTitle, optimisticallyCreateIncrementTitle } from './creation';
export * from './geolocations';
export {
  applyRecordUpdate,
  cleanRecordPropertiesForNetwork,
  getModularRecordTitle,
  hasModularRecordTitle,
  hasTitleProperty,
  restoreProperties,
} from './properties';
export * as ModularRecordUtils from './recordUtils';
export * from './summary';
export * from './templates';
export type * from './types';
