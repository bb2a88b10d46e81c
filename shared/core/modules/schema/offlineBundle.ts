/*
 * Creates the actions, selectors and state actions of the schema feature, working on the schemas
 * stored in the slice.
 */
import { offlineReduxBundle } from '../../offline/offlineReduxBundle';
import { SchemaOfflineFeature } from './offlineFeature';
import type { SchemaSlice } from './types';

export const {
  Actions: OfflineSchemaActions,
  Selectors: OfflineSchemaSelectors,
  StateActions: OfflineSchemaStateActions,
} = offlineReduxBundle.create(SchemaOfflineFeature, {
  selectRawAggregate: ({ schema }: SchemaSlice) => schema.schemas,
});
