import { createAction } from '@reduxjs/toolkit';
import type { SchemaTemplate, SchemaTemplateModifier } from '../../domain/record/templates';
import type { ModularRecord } from '../../domain/record/types';
import type { ChosenTemplate } from '../memory/types';

type Named = { schemaTemplateId: string };

export const SchemaTemplateActions = {
  subscribe: createAction<{ poolId: string }>('@template/SUBSCRIBE'),
  unsubscribe: createAction<{ poolId: string }>('@template/UNSUBSCRIBE'),
};

export const addSchemaTemplate = createAction<{ poolId: string; schemaTemplate: SchemaTemplate }>(
  '@template/ADD_SCHEMA_TEMPLATE',
);
export const updatePoolSchemaTemplates = createAction<{ poolId: string; schemaTemplates: readonly SchemaTemplate[] }>(
  '@template/UPDATE_POOL_SCHEMAS_TEMPLATE',
);
export const deleteSchemaTemplate = createAction<Named>('@template/DELETE_SCHEMA_TEMPLATE');

/** One template at a time is edited, until the next one is opened. */
export const createSchemaTemplate = createAction<{ name: string; schemaId: string; poolId: string }>(
  '@template/CREATE_SCHEMA_TEMPLATE',
);
export const startEditExistingSchemaTemplate = createAction<Named>('@template/EDIT_EXISTING_SCHEMA_TEMPLATE');
export const editSchemaTemplate = createAction<{ modifiers?: readonly SchemaTemplateModifier[]; name?: string }>(
  '@template/EDIT_SCHEMA_TEMPLATE',
);
export const editSchemaTemplateModifier = createAction<{ index: number; modifier: SchemaTemplateModifier }>(
  '@template/EDIT_SCHEMA_TEMPLATE_MODIFIER',
);
/** The two change places. */
export const editSchemaTemplateModifierIndex = createAction<{ from: number; to: number }>(
  '@template/EDIT_SCHEMA_TEMPLATE_MODIFIER_INDEX',
);
export const saveEditSchemaTemplate = createAction('@template/SAVE_EDIT_SCHEMA_TEMPLATE');

export const requestSchemaTemplateRender = createAction<Named>('@template/REQUEST_SCHEMA_TEMPLATE_RENDER');
export const setSchemaTemplateRender = createAction<Named & { rendered?: readonly ModularRecord[] }>(
  '@template/SET_SCHEMA_TEMPLATE_RENDER',
);
/** Makes the rendered values the template's own. */
export const applyRenderUpdatesToSchemaTemplate = createAction<Named>(
  '@template/APPLY_RENDER_UPDATES_TO_SCHEMA_TEMPLATE',
);
/** Creates the templates' records in the room. */
export const applySchemaTemplates = createAction<{ schemaTemplateIds: readonly string[]; roomId: string }>(
  '@template/APPLY_SCHEMA_TEMPLATES',
);
/** Goes on with those that the back end may not have heard of, it may be since before the app had ended. */
export const applyChosenTemplates = createAction<{ templates: readonly ChosenTemplate[] }>(
  '@template/APPLY_CHOSEN_TEMPLATES',
);
