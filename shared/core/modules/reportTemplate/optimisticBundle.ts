/*
 * Lets changes to report templates show before the back end has answered. Every operation pairs an
 * `optimistic` function, which returns the template as it is going to look, with a `call` that
 * sends the change. The bundle made of them reads the received templates from `data` and has its
 * own state under `optimistic`, so a refused change can be dropped without touching what was
 * received.
 */
import { Api } from '../../backend/api';
import type { ReportTemplate } from '../../domain/schema/reportTemplate';
import {
  createOperation,
  createOperationOnMultiple,
  createOptimisticReduxBundle,
  type Operation,
} from '../../offline/optimisticBundle';
import { ReportTemplateStateActions } from './actions';
import type { ReportTemplateSlice } from './types';

/** The new places by template id. */
type Reordering = { editions: Readonly<Record<string, { index: number }>> };
type Edition = { targetId: string; editions: { name?: string; enabled?: boolean } };
type Deletion = { targetId: string };

const reorder = createOperationOnMultiple({
  type: 'reorder',
  // Looks up one template at a time. With { b: { index: 0 } } b goes to 0, while a template that
  // isn't named keeps its index.
  optimistic: (template: ReportTemplate, { payload: { editions } }: Operation<Reordering>): ReportTemplate => ({
    ...template,
    index: editions[template.id]?.index ?? template.index,
  }),
  call: ({ payload }) => Api.reorderReportTemplate(payload),
});

const edit = createOperation({
  type: 'edit',
  optimistic(template: ReportTemplate, { payload: { editions } }: Operation<Edition>): ReportTemplate {
    // `??` lets `enabled: false` through as an edit; just a missing value keeps the old one.
    const edited = { ...template, enabled: editions.enabled ?? template.enabled };
    // The app names its own layouts itself.
    return edited.variant === 'custom' ? { ...edited, name: editions.name ?? edited.name } : edited;
  },
  call: ({ payload: { targetId, editions } }) => Api.editReportTemplate({ reportTemplateId: targetId, editions }),
});

const remove = createOperation({
  type: 'delete',
  // Null takes the template out of the list.
  optimistic: (_template: ReportTemplate, _operation: Operation<Deletion>) => null,
  call: ({ payload: { targetId } }) => Api.deleteReportTemplate({ reportTemplateId: targetId }),
});

export const selectOptimisticState = ({ reportTemplate }: ReportTemplateSlice) => reportTemplate.optimistic;

/** As the back end sent them. */
export const selectReportTemplates = ({ reportTemplate }: ReportTemplateSlice) => reportTemplate.data.templates;

export const {
  actions: ReportTemplateOptimisticActions,
  operations: ReportTemplateOptimisticOperations,
  reducer: ReportTemplateOptimisticReducer,
  saga: ReportTemplateOptimisticSaga,
  selectors: ReportTemplateOptimisticSelector,
  delaySnapshot: ReportTemplateDelaySnapshot,
} = createOptimisticReduxBundle(
  'Template',
  [reorder, edit, remove],
  ({ id }: ReportTemplate) => id,
  ReportTemplateStateActions.set,
  selectOptimisticState,
  selectReportTemplates,
);
