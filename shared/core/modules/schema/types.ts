import type { Schema } from '../../domain/schema/types';
import type { OfflineSlice } from '../../offline/offlineState';

/** By id. */
export type Schemas = Readonly<Record<string, Schema>>;

/** Where a folder schema goes among those of its pool. */
export type SchemaPlace = { readonly schemaId: string; readonly index: number };

export type SchemaState = {
  /** Of all pools seen since the sign-in, as the back end sent them. */
  schemas: Schemas;
  areSchemasLoadedByPoolId: Readonly<Record<string, true>>;
  /** The column that the back end made last, whose key only it knows. */
  createdColumnKey?: { readonly schemaId: string; readonly columnKey: string };
};

/** The part of the store's state that this domain's selectors read. */
export type SchemaSlice = { schema: SchemaState } & OfflineSlice;
