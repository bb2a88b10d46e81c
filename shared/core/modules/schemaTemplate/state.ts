/*
 * Holds the templates of all pools by id, the order of each pool's templates as a list of ids, and
 * the one template being edited. Additions, deliveries and deletions all go through
 * withPoolTemplates, which keeps the list and the map in step. Edits touch only the edited copy
 * until it is saved. Renders are laid beside a template's own values, and replace them only when
 * they are applied.
 */
import { createReducer } from '@reduxjs/toolkit';
import * as RecordTemplates from '../../domain/record/templates';
import * as Actions from './actions';
import type { EditedSchemaTemplate, SchemaTemplateState } from './types';

const initialState: SchemaTemplateState = { poolToSchemaTemplates: {}, schemaTemplates: {} };

/** Puts a list of templates in the place of the pool's old one. */
function withPoolTemplates(
  { poolToSchemaTemplates, schemaTemplates, ...state }: SchemaTemplateState,
  poolId: string,
  templates: readonly SchemaTemplateState['schemaTemplates'][string][],
): SchemaTemplateState {
  // A pool without a list yet gives an empty set, so nothing is taken away.
  const formerIds = new Set(poolToSchemaTemplates[poolId]);
  // All former templates of the pool go, even those that come back in the new list. With b and a
  // in the pool and only a delivered, b vanishes and a is replaced.
  const others = Object.values(schemaTemplates).filter(({ id }) => !formerIds.has(id));
  return {
    ...state,
    poolToSchemaTemplates: { ...poolToSchemaTemplates, [poolId]: templates.map(({ id }) => id) },
    schemaTemplates: Object.fromEntries([...others, ...templates].map((template) => [template.id, template])),
  };
}

/**
 * In the pool's order, without ids that have no template.
 */
const templatesOf = ({ poolToSchemaTemplates, schemaTemplates }: SchemaTemplateState, poolId: string) =>
  (poolToSchemaTemplates[poolId] ?? []).flatMap((id) => schemaTemplates[id] ?? []);

/** Nothing changes while nothing is edited. */
const withEdits = (
  state: SchemaTemplateState,
  edit: (template: EditedSchemaTemplate) => Partial<EditedSchemaTemplate>,
): SchemaTemplateState => (state.edit ? { ...state, edit: { ...state.edit, ...edit(state.edit) } } : state);

export const schemaTemplateReducers = createReducer(initialState, (builder) => {
  builder
    .addCase(Actions.addSchemaTemplate, (state, { payload: { poolId, schemaTemplate } }) =>
      withPoolTemplates(state, poolId, [...templatesOf(state, poolId), schemaTemplate]),
    )
    .addCase(Actions.updatePoolSchemaTemplates, (state, { payload }) =>
      withPoolTemplates(state, payload.poolId, payload.schemaTemplates),
    )
    .addCase(Actions.deleteSchemaTemplate, (state, { payload: { schemaTemplateId } }) => {
      // The action names only the template, so the pool is found through it. An unknown id changes
      // nothing.
      const poolId = state.schemaTemplates[schemaTemplateId]?.poolId;
      if (poolId === undefined) return state;
      const rest = templatesOf(state, poolId).filter(({ id }) => id !== schemaTemplateId);
      return withPoolTemplates(state, poolId, rest);
    })
    .addCase(Actions.createSchemaTemplate, (state, { payload }) => {
      state.edit = { ...payload, modifiers: [] };
    })
    .addCase(Actions.startEditExistingSchemaTemplate, (state, { payload }) => {
      // An unknown id leaves the current edit open. The stored template isn't affected by later
      // edits, since Immer copies what a reducer changes.
      state.edit = state.schemaTemplates[payload.schemaTemplateId] ?? state.edit;
    })
    .addCase(Actions.editSchemaTemplate, (state, { payload }) =>
      withEdits(state, ({ modifiers, name }) => ({
        modifiers: payload.modifiers ? [...payload.modifiers] : modifiers,
        name: payload.name ?? name,
      })),
    )
    .addCase(Actions.editSchemaTemplateModifier, (state, { payload: { index, modifier } }) =>
      withEdits(state, ({ modifiers }) => ({
        modifiers: modifiers.map((former, place) => (place === index ? modifier : former)),
      })),
    )
    .addCase(Actions.editSchemaTemplateModifierIndex, ({ edit }, { payload: { from, to } }) => {
      // Both are read before either is written, otherwise one would be lost. If an index is out of
      // range, nothing moves.
      const one = edit?.modifiers[from];
      const other = edit?.modifiers[to];
      if (!one || !other) return;
      edit.modifiers[from] = other;
      edit.modifiers[to] = one;
    })
    .addCase(Actions.saveEditSchemaTemplate, ({ edit, schemaTemplates }) => {
      // Only a template that is still in the store is overwritten, so a new one, or one deleted
      // meanwhile, isn't put in. The edit itself stays, for the saving workflow reads it after
      // this.
      if (edit?.id && schemaTemplates[edit.id]) schemaTemplates[edit.id] = { ...edit, id: edit.id };
    })
    .addCase(Actions.setSchemaTemplateRender, (state, { payload: { schemaTemplateId, rendered } }) => {
      const template = state.schemaTemplates[schemaTemplateId];
      if (!template) return state;
      // Without rendered values, this clears the former render.
      const schemaTemplates = { ...state.schemaTemplates, [schemaTemplateId]: { ...template, rendered } };
      // The edited copy gets the same render if it is of this template. Otherwise saving it would
      // bring the old one back.
      return withEdits({ ...state, schemaTemplates }, ({ id }) => (id === schemaTemplateId ? { rendered } : {}));
    })
    .addCase(Actions.applyRenderUpdatesToSchemaTemplate, ({ schemaTemplates }, { payload }) => {
      const template = schemaTemplates[payload.schemaTemplateId];
      // Works on the draft itself, so nothing has to be returned. Without a render, the template
      // stays as it is.
      if (template?.rendered) RecordTemplates.applyRenderUpdatesToSchemaTemplate(template.rendered, template);
    });
});
