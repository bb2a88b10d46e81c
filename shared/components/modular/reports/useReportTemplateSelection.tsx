/*
 * Leads from a press to a template and a format, by way of up to two sheets. The template sheet
 * opens only for two or more enabled templates, the format sheet only if PDF is allowed, and the
 * callback comes last. The caller has to render the returned element, since both sheets live in
 * it.
 */
import type { RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useStore } from 'react-redux';
import type { ReportTemplate } from 'shared/core/domain/schema/reportTemplate';
import { showError } from 'shared/core/modules/alert';
import { ReportTemplateSelectors, type ReportTemplateSlice } from 'shared/core/modules/reportTemplate';
import { FormatSelectionSheet, ReportTemplateSelectionSheet } from './reportSheets';
import type { ReportFileFormat } from './reportTemplates';

type ReportTemplateSelectionOptions = {
  schemaId: string;
  /** Without it a report comes in the format of its template. */
  allowPDF: boolean;
  callback: (template: ReportTemplate, format: ReportFileFormat) => void;
  /** What the sheets hang on where there is room. */
  anchorRef?: RefObject<unknown>;
};

/** Asks which report is wanted, and in which format. Where there is no choice it doesn't ask. */
export function useReportTemplateSelection({
  schemaId,
  allowPDF,
  callback,
  anchorRef,
}: ReportTemplateSelectionOptions) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { getState } = useStore<ReportTemplateSlice>();
  const formatSheet = FormatSelectionSheet.use({ anchor: anchorRef, onSelect: callback });
  // Used by the template sheet and by the shortcut for a single template, so the format is settled
  // alike in both. With allowPDF false an xlsx template goes straight to the callback as "xlsx".
  const selectTemplate = (template: ReportTemplate) => {
    if (allowPDF) formatSheet.open({ template });
    else callback(template, template.format);
  };
  const templateSheet = ReportTemplateSelectionSheet.use({ anchor: anchorRef, schemaId, onSelect: selectTemplate });

  const openReportTemplateSelection = () => {
    // Looked up at the press, so templates that arrived or were disabled since the last render
    // count.
    const templates = ReportTemplateSelectors.selectOrderedEnabledTemplatesBySchemaId(schemaId)(getState());
    const [first] = templates;
    if (!first) dispatch(showError({ title: '', message: t('reportTemplate.noTemplateAvailable') }));
    else if (templates.length === 1) selectTemplate(first);
    else templateSheet.open();
  };

  const ReportTemplateSelection = (
    <>
      {templateSheet.element}
      {formatSheet.element}
    </>
  );
  return { openReportTemplateSelection, ReportTemplateSelection };
}
