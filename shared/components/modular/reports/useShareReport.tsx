import type { RefObject } from 'react';
import { useNotPersistedModularFolderWarning } from 'shared/components/modular/synchronisation';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { useDownloadReport } from './useDownloadReport';
import { useReportTemplateSelection } from './useReportTemplateSelection';

type ShareReportOptions = { schemaId: string; modularFolderId: string; anchorRef: RefObject<unknown> };

/**
 * Shares the report on a record. The back end writes it, so it needs the network, and warns while something that the
 * report would tell is still on this phone alone.
 */
export function useShareReport({ schemaId, modularFolderId, anchorRef }: ShareReportOptions) {
  const { downloadReport, isGenerating } = useDownloadReport({ schemaId, modularFolderId });
  const { openReportTemplateSelection, ReportTemplateSelection } = useReportTemplateSelection({
    schemaId,
    allowPDF: true,
    callback: downloadReport,
    anchorRef,
  });
  const { guard, element } = useNotPersistedModularFolderWarning([modularFolderId], openReportTemplateSelection);
  const shareReport = useEnsureOnline(() => guard(), []);
  const shareReportElement = (
    <>
      {ReportTemplateSelection}
      {element}
    </>
  );
  return { shareReport, isGenerating, shareReportElement };
}
