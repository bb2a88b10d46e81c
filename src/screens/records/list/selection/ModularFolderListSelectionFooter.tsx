/*
 * Shows the bar below a list in selection mode and leads from its button to the export of the
 * chosen records. A press passes the network check, then the warning about records that aren't
 * persisted yet, then the choice of a template and a format, and ends in the sheet that asks for
 * the address. Each step is started by the callback of the one before it, and the elements that
 * the steps need are all rendered inside the bar.
 */
import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useReportTemplateSelection } from 'shared/components/modular/reports';
import { MODULAR_FOLDERS_SELECTION_PORTAL, useModularFoldersSelection } from 'shared/components/modular/selection';
import { useNotPersistedModularFolderWarning } from 'shared/components/modular/synchronisation';
import { ModularFolderSelectors, type ModularFolderSlice } from 'shared/core/modules/modularFolder';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { Button, ColorStyle, Spacing, styleObject } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { ModularFolderBulkExportSheet } from './ModularFolderBulkExportSheet';

type ModularFolderListSelectionFooterProps = { roomId: string; schemaId: string };

/** Asks for the report that is wanted on each of the chosen records. */
export function ModularFolderListSelectionFooter({ roomId, schemaId }: ModularFolderListSelectionFooterProps) {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  // The choice of a template is anchored to this button, so the ref has to stay on it.
  const button = useRef<View>(null);
  // Holds ids only, and an id can outlast its record. With three ids chosen and one of those
  // records deleted, the count below is 2; at 0 the button is disabled.
  const selectedIds = useModularFoldersSelection();
  // Colleagues may delete what is chosen.
  const count = useSelector(
    (state: ModularFolderSlice) =>
      [...selectedIds].filter((id) => ModularFolderSelectors.selectModularFolderExists(id)(state)).length,
  );
  // Where the sheet can see what is chosen.
  const portalHostname = MODULAR_FOLDERS_SELECTION_PORTAL;
  // Declared before the template selection, whose callback opens it.
  const exportSheet = ModularFolderBulkExportSheet.use({ roomId, schemaId, portalHostname, size: 'SMALL' });
  const { openReportTemplateSelection, ReportTemplateSelection } = useReportTemplateSelection({
    schemaId,
    allowPDF: true,
    // The template and the format are handed over on opening, as they aren't known when the sheet
    // is set up above.
    callback: (reportTemplate, format) => exportSheet.open({ reportTemplate, format }),
    anchorRef: button,
  });
  // The back end writes the reports, and would leave out what is still on this phone alone.
  const { guard, element } = useNotPersistedModularFolderWarning([...selectedIds], openReportTemplateSelection);
  const chooseReport = useEnsureOnline(() => guard(), []);
  return (
    <View style={[styles.bar, { paddingBottom: bottom + Spacing.S16 }]}>
      <Button
        ref={button}
        text={t('modularFolderBulkExport.downloadButton', { count })}
        disabled={count === 0}
        style={styles.button}
        onPress={chooseReport}
      />
      {ReportTemplateSelection}
      {exportSheet.element}
      {element}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { ...styleObject.borderTop, padding: Spacing.S16, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  button: { minHeight: 48 },
});
