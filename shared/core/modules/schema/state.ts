/*
 * Keeps the schemas by id, along with which pools have theirs loaded and the last column key made
 * by the back end. Deliveries are merged into what is there, while deletions and new orders change
 * the map directly. Once the user is disconnected, all of it goes back to the empty start.
 */
import { createReducer } from '@reduxjs/toolkit';
import { mergeInPlace } from '../poolMember/mergeInPlace';
import { UserActions } from '../user/actions';
import { SchemaStateActions } from './actions';
import { OfflineSchemaStateActions } from './offlineBundle';
import type { SchemaState } from './types';

const initialState: SchemaState = { schemas: {}, areSchemasLoadedByPoolId: {} };

export const schemaReducers = createReducer(initialState, (builder) => {
  builder
    .addCase(OfflineSchemaStateActions.set, ({ schemas }, { payload }) => {
      mergeInPlace(schemas, payload.aggregates);
    })
    .addCase(SchemaStateActions.setCreatedKey, (state, { payload }) => {
      state.createdColumnKey = payload;
    })
    .addCase(SchemaStateActions.setSchemasLoadedForPoolId, (state, { payload }) => {
      state.areSchemasLoadedByPoolId[payload.poolId] = true;
    })
    .addCase(SchemaStateActions.optimistic.deleteSchema, ({ schemas }, { payload }) => {
      delete schemas[payload.id];
    })
    .addCase(SchemaStateActions.optimistic.reorderSchemas, ({ schemas }, { payload }) => {
      for (const { schemaId, index } of payload) {
        const schema = schemas[schemaId];
        // Only folder schemas have a place to change. An id that isn't in the store is passed
        // over.
        if (schema?.collection === 'folder') schema.index = index;
      }
    })
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialState);
});
