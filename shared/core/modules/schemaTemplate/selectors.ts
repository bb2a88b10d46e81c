/*
 * Reads templates from the store: the edited one, one by its id, or those of the current pool. For
 * a pool, the list of ids gives the order and the map by id gives the templates, and an id without
 * a template is left out. That last list is memoised, and is made anew only when the ids or the
 * map change.
 */
import { createSelector } from '@reduxjs/toolkit';
import { getEmptyArray } from '../../runtime/helpers';
import { maybeId } from '../../runtime/sagaHelpers';
import { selectCurrentPoolId } from '../pool/selectors';
import type { PoolSlice } from '../pool/types';
import type { SchemaTemplateSlice } from './types';

const selectState = ({ schemaTemplate }: SchemaTemplateSlice) => schemaTemplate;

export const selectEditedSchemaTemplate = (state: SchemaTemplateSlice) => selectState(state).edit;

export const selectSchemaTemplate = maybeId(
  (id) => (state: SchemaTemplateSlice) => selectState(state).schemaTemplates[id],
);

export const selectSchemaTemplateIds = (state: SchemaTemplateSlice & PoolSlice): readonly string[] =>
  selectState(state).poolToSchemaTemplates[selectCurrentPoolId(state) ?? ''] ?? getEmptyArray();

/**
 * A pool with an empty list counts as loaded, one without a list doesn't.
 */
export const selectAreSchemaTemplatesLoaded = (state: SchemaTemplateSlice & PoolSlice): boolean =>
  selectState(state).poolToSchemaTemplates[selectCurrentPoolId(state) ?? ''] !== undefined;

/** Those of the current pool, in its order. */
export const selectSchemaTemplates = createSelector(
  [selectSchemaTemplateIds, (state: SchemaTemplateSlice) => selectState(state).schemaTemplates],
  (ids, schemaTemplates) => ids.flatMap((id) => schemaTemplates[id] ?? []),
);
