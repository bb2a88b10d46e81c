/*
 * Gets a report written by the back end, stores it as a local file and opens the share sheet with
 * it. A call to downloadReport runs through fetchReport, generate and download in that order, and
 * isGenerating spans the whole of it. Failures end here: they are logged, and those before sharing
 * are shown to the user too, so callers needn't catch anything.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useStore } from 'react-redux';
import { shareFile } from 'shared/components/share';
import { Api } from 'shared/core/backend/api';
import type { ReportTemplate } from 'shared/core/domain/schema/reportTemplate';
import { fileAllocator } from 'shared/core/files';
import { showError } from 'shared/core/modules/alert';
import { ModularFolderSelectors, type ModularFolderSlice } from 'shared/core/modules/modularFolder';
import { type SchemaSlice, selectSchemaName } from 'shared/core/modules/schema';
import { offlineReduxBundle } from 'shared/core/offline/offlineReduxBundle';
import { trackEvent } from 'shared/core/runtime/analytics';
import { getExtension } from 'shared/core/runtime/helpers';
import { getReportTemplateName, type ReportFileFormat } from './reportTemplates';

const accessor = { name: 'useDownloadReport' };

/** The back end writes Word and Excel files as their templates are, so only PDF has to be asked for. */
const generate = (format: ReportFileFormat, payload: { folderId: string; templateId: string }) =>
  format === 'pdf' ? Api.generateModularFolderPDFReport(payload) : Api.generateModularFolderReport(payload);

/** Answers the file under the name that the back end gave the report. */
async function download(url: string, filename: string): Promise<string> {
  // The extension is taken from the report's filename, not from the URL.
  const path = await fileAllocator.temporaryIfNeeded(url, getExtension(filename));
  return fileAllocator.rename(path, filename, accessor);
}

type DownloadReportOptions = { schemaId: string; modularFolderId: string };

/** Has the report on a record written, and hands it to the phone's share sheet. */
export function useDownloadReport({ schemaId, modularFolderId }: DownloadReportOptions) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { getState } = useStore<ModularFolderSlice & SchemaSlice>();
  const [isGenerating, setGenerating] = useState(false);

  async function fetchReport(template: ReportTemplate, format: ReportFileFormat): Promise<string | undefined> {
    // Read when the report is asked for, so the ids and names are those of that moment, and
    // changes to them don't render the component again.
    const state = getState();
    // The back end is asked with the corresponding id, while the title is looked up under the id
    // that the hook was given.
    const folderId = offlineReduxBundle.selectCorrespondingId(modularFolderId)(state);
    // Sent before the request, so reports that then fail are counted as well.
    trackEvent({
      eventName: 'Generate Folder Report',
      folder_id: folderId,
      folder_name: ModularFolderSelectors.selectModularFolderTitle(modularFolderId)(state),
      schema_id: schemaId,
      schema_name: selectSchemaName(schemaId)(state) ?? '',
      template_id: template.id,
      template_name: getReportTemplateName(template),
      format,
    });
    const report = await generate(format, { folderId, templateId: template.id });
    // Without a report the answer is empty, and the caller shares nothing and shows no error.
    return report && download(report.downloadUrl, report.filename);
  }

  async function downloadReport(template: ReportTemplate, format: ReportFileFormat): Promise<void> {
    setGenerating(true);
    try {
      const path = await fetchReport(template, format);
      // Has a catch of its own, because the outer one would blame the server for a failure to
      // share.
      if (path) await shareFile({ remoteOrLocalUrl: path }).catch((error) => console.error('Share report', error));
    } catch (error) {
      console.error('Generate report', error);
      dispatch(showError({ title: t('errorServer') }));
    } finally {
      // Runs after success and failure alike; otherwise one error would leave isGenerating true.
      setGenerating(false);
    }
  }

  return { downloadReport, isGenerating };
}
