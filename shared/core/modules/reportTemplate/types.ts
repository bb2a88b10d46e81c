import type { ReportTemplate } from '../../domain/schema/reportTemplate';
import type { OptimisticState } from '../../offline/optimisticBundle';

export type ReportTemplateData = {
  fetched: boolean;
  /** By id, of the pool that was received last. */
  templates: Readonly<Record<string, ReportTemplate>>;
};

export type ReportTemplateState = { data: ReportTemplateData; optimistic: OptimisticState };

/** The part of the store's state that this domain's selectors read. */
export type ReportTemplateSlice = { reportTemplate: ReportTemplateState };
