/*
 * Declares the actions that ask for a pool's schemas or their reordering, and those that write to
 * the schema state. Reordering occurs in both groups with the same payload, and the differing type
 * strings keep request and state change apart.
 */
import { createAction } from '@reduxjs/toolkit';
import type { SchemaPlace } from './types';

export const SchemaActions = {
  subscribe: createAction<{ poolId: string }>('@schema/SUBSCRIBE'),
  unsubscribe: createAction<{ poolId: string }>('@schema/UNSUBSCRIBE'),
  reorderSchemas: createAction<readonly SchemaPlace[]>('@schema/REORDER_SCHEMAS'),
};

export const SchemaStateActions = {
  setSchemasLoadedForPoolId: createAction<{ poolId: string }>('@schema/state/SET_SCHEMAS_LOADED_FOR_POOL_ID'),
  setCreatedKey: createAction<{ schemaId: string; columnKey: string }>('@schema/state/SET_CREATED_COLUMN'),
  optimistic: {
    deleteSchema: createAction<{ id: string }>('@schema/state/DELETE'),
    reorderSchemas: createAction<readonly SchemaPlace[]>('@schema/state/REORDER_SCHEMAS'),
  },
};
