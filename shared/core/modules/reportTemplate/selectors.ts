/*
 * Reads report templates from the state, either as they were received or with pending edits on
 * top. The selectors by schema build on one another: first the filter by schema, then the order by
 * index, then the enabled ones. They are memoized by schema id and again by their input, so a
 * screen gets the same array until the templates change.
 */
import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import type { ReportTemplate } from '../../domain/schema/reportTemplate';
import { orderByIndex } from '../../domain/schema/walks';
import { getEmptyArray } from '../../runtime/helpers';
import { maybeId } from '../../runtime/sagaHelpers';
import { ReportTemplateOptimisticSelector, selectReportTemplates } from './optimisticBundle';
import type { ReportTemplateSlice } from './types';

export { selectReportTemplates } from './optimisticBundle';

export const selectState = ({ reportTemplate }: ReportTemplateSlice) => reportTemplate.data;

export const selectTemplate = maybeId((id) => (state: ReportTemplateSlice) => selectReportTemplates(state)[id]);

/**
 * The outer memo keeps one selector per schema id. Without it a call would make a new selector
 * with an empty cache, and thus a new array. No schema id gives an empty list.
 */
const createSelectorBySchemaId = (
  selectTemplates: (state: ReportTemplateSlice) => Readonly<Record<string, ReportTemplate>>,
) =>
  weakMapMemoize((schemaId?: string) =>
    createSelector([selectTemplates], (templates): readonly ReportTemplate[] =>
      schemaId ? Object.values(templates).filter((template) => template.schemaId === schemaId) : getEmptyArray(),
    ),
  );

export const selectTemplatesBySchemaId = createSelectorBySchemaId(selectReportTemplates);

/** With the edits that the back end doesn't know yet. */
export const selectTemplatesBySchemaIdOptimictic = createSelectorBySchemaId(
  ReportTemplateOptimisticSelector.selectAllBuilt,
);

/**
 * Sorts a copy, since `sort` works in place and would reorder the array that
 * `selectTemplatesBySchemaId` has cached.
 */
export const selectOrderedTemplatesBySchemaId = weakMapMemoize((schemaId?: string) =>
  createSelector([selectTemplatesBySchemaId(schemaId)], (templates) => [...templates].sort(orderByIndex)),
);

/** Those that a report can be made with. */
export const selectOrderedEnabledTemplatesBySchemaId = weakMapMemoize((schemaId?: string) =>
  createSelector([selectOrderedTemplatesBySchemaId(schemaId)], (templates) =>
    templates.filter(({ enabled }) => enabled),
  ),
);
