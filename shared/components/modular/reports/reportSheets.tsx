/*
 * Holds the contents of two action sheets: one lists the enabled templates of a schema, the other
 * the formats in which a chosen template can be had. Neither keeps state; a press hands the choice
 * to onSelect, and whoever uses the sheets decides what follows.
 */
import { useSelector } from 'react-redux';
import type { ReportTemplate } from 'shared/core/domain/schema/reportTemplate';
import { ReportTemplateSelectors } from 'shared/core/modules/reportTemplate';
import { ActionSheet, ActionSheetContent, ActionSheetItem } from 'shared/uiKit';
import { formatNames, getReportTemplateIcon, getReportTemplateLabel, type ReportFileFormat } from './reportTemplates';

type TemplateSelectionProps = { schemaId: string; onSelect: (template: ReportTemplate) => void };

function TemplateSelection({ schemaId, onSelect }: TemplateSelectionProps) {
  // The whole list goes to the label as well, since a name needs its format added only when
  // another offered template bears the same one.
  const templates = useSelector(ReportTemplateSelectors.selectOrderedEnabledTemplatesBySchemaId(schemaId));
  return (
    <ActionSheetContent>
      {templates.map((template) => (
        <ActionSheetItem
          key={template.id}
          icon={getReportTemplateIcon(template.format)}
          label={getReportTemplateLabel(template, templates)}
          onClick={() => onSelect(template)}
        />
      ))}
    </ActionSheetContent>
  );
}

export const ReportTemplateSelectionSheet = ActionSheet().create<TemplateSelectionProps>(() => TemplateSelection);

type FormatSelectionProps = {
  template: ReportTemplate;
  onSelect: (template: ReportTemplate, format: ReportFileFormat) => void;
};

/**
 * Offers the template's own format and PDF, never a change from Word to Excel: an xlsx template
 * gives EXCEL and PDF.
 */
const FormatSelection = ({ template, onSelect }: FormatSelectionProps) => (
  <ActionSheetContent>
    {template.format === 'xlsx' ? (
      <ActionSheetItem icon="excel-icon" label={formatNames.xlsx} onClick={() => onSelect(template, 'xlsx')} />
    ) : (
      <ActionSheetItem icon="word-icon" label={formatNames.docx} onClick={() => onSelect(template, 'docx')} />
    )}
    <ActionSheetItem icon="pdf-icon" label="PDF" onClick={() => onSelect(template, 'pdf')} />
  </ActionSheetContent>
);

export const FormatSelectionSheet = ActionSheet().create<FormatSelectionProps>(() => FormatSelection);
