import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDownloadReport, useReportTemplateSelection } from 'shared/components/modular/reports';
import { useNotPersistedModularFolderWarning } from 'shared/components/modular/synchronisation';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { Button, HideWhenKeyboard, Spacing, styleObject } from 'shared/uiKit';

type ModularFolderDetailsFooterProps = { schemaId: string; modularFolderId: string };

/** Shares the record's report. */
export function ModularFolderDetailsFooter({ schemaId, modularFolderId }: ModularFolderDetailsFooterProps) {
  const { t } = useTranslation();
  const button = useRef<View>(null);
  const { downloadReport, isGenerating } = useDownloadReport({ schemaId, modularFolderId });
  const { openReportTemplateSelection, ReportTemplateSelection } = useReportTemplateSelection({
    schemaId,
    allowPDF: true,
    callback: downloadReport,
    anchorRef: button,
  });
  const { guard, element } = useNotPersistedModularFolderWarning(modularFolderId, openReportTemplateSelection);
  const share = useEnsureOnline(() => guard(), []);
  return (
    <>
      <HideWhenKeyboard>
        <View style={[styles.footer, styleObject.borderTop]}>
          <Button
            ref={button}
            id="ide2e-modularFolder-share-export"
            variant="SECONDARY"
            alignContent="center"
            icon="share-02"
            text={t('shareExportNative')}
            loading={isGenerating}
            disabled={isGenerating}
            onPress={share}
          />
        </View>
      </HideWhenKeyboard>
      {ReportTemplateSelection}
      {element}
    </>
  );
}

const styles = StyleSheet.create({ footer: { padding: Spacing.S16 } });
