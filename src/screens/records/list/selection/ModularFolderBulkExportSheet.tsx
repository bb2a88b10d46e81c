/*
 * Asks for an email address in a sheet and has the back end send the reports on the selected
 * records there. BulkExport holds the address and the form, while useBulkExport holds the request,
 * its busy state and what follows from its outcome. The records themselves aren't passed in as
 * props: they come from the shared selection, so the sheet has to be rendered where that selection
 * can be read. A success closes the sheet and ends the selection, a failure leaves both as they
 * are.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { getReportTemplateName, type ReportFileFormat } from 'shared/components/modular/reports';
import {
  useModularFoldersSelection,
  useOnChangeModularFoldersSelectionType,
} from 'shared/components/modular/selection';
import { Api } from 'shared/core/backend/api';
import type { ReportTemplate } from 'shared/core/domain/schema/reportTemplate';
import { useAuth } from 'shared/core/modules/actor';
import { showError, showSuccess } from 'shared/core/modules/alert';
import { describeFailure } from 'shared/core/modules/apiCalls';
import { selectSchemaName } from 'shared/core/modules/schema';
import { offlineReduxBundle } from 'shared/core/offline/offlineReduxBundle';
import type { OfflineSlice } from 'shared/core/offline/offlineState';
import { trackEvent } from 'shared/core/runtime/analytics';
import { isEmailValid } from 'shared/core/runtime/helpers';
import { Button, Callout, Sheet, Spacing, Text, ZInput } from 'shared/uiKit';

/**
 * The room and the schema are known when the sheet is set up, the template and the format only
 * when it is opened.
 */
type BulkExportProps = { roomId: string; schemaId: string; reportTemplate: ReportTemplate; format: ReportFileFormat };

const sheet = Sheet({ native: 'bottom', web: 'popup' });

function useBulkExport({ roomId, schemaId, reportTemplate, format }: BulkExportProps, onDone: () => void) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  // The store is read at the moment of sending instead of being subscribed to, so a record that
  // got its back end id while the sheet was open is sent under that id.
  const { getState } = useStore<OfflineSlice>();
  const [isBusy, setBusy] = useState(false);
  const selectedIds = useModularFoldersSelection();
  const changeSelectionType = useOnChangeModularFoldersSelectionType();
  // Only the analytics event needs the name, so a schema that can't be found doesn't stop the
  // export.
  const schemaName = useSelector(selectSchemaName(schemaId)) ?? '';

  // A failed request is caught in here and shown as an alert, which is why the button can call
  // this without awaiting it.
  async function send(destinationEmail: string): Promise<void> {
    // Records that were made on this phone have another name at the back end.
    const modularFolderIds = [...selectedIds].map((id) => offlineReduxBundle.selectCorrespondingId(id)(getState()));
    setBusy(true);
    // Tracked before the request, so the event counts attempts, including those that fail.
    trackEvent({
      eventName: 'Generate Bulk Folder Report',
      schema_id: schemaId,
      schema_name: schemaName,
      template_id: reportTemplate.id,
      template_name: getReportTemplateName(reportTemplate),
      folder_count: modularFolderIds.length,
      format,
    });
    try {
      await Api.bulkExportModularFoldersInRoom({
        destinationEmail,
        modularFolderIds,
        roomId,
        schemaId,
        templateId: reportTemplate.id,
        asPdf: format === 'pdf',
      });
    } catch (error) {
      console.error('Export records', error);
      dispatch(showError({ title: t('errorServer'), message: describeFailure(t, error) ?? '' }));
      // Makes the button usable again. The sheet stays open with the typed address and the
      // selection is untouched, so the same export can be tried once more.
      setBusy(false);
      return;
    }
    dispatch(showSuccess({ title: t('generateReportSendSuccessTitle'), message: t('generateReportSendSuccess') }));
    // Reached only after a successful request, because the catch block returns. Ending the
    // selection earlier would lose the chosen records when the request fails.
    onDone();
    changeSelectionType('none');
  }
  return { send, isBusy };
}

function BulkExport({ onClose, ...props }: BulkExportProps & { onClose: () => void }) {
  const { t } = useTranslation();
  const auth = useAuth();
  // The user's own address is only the starting value. Later changes of auth don't overwrite what
  // has been typed, and without an address the field starts empty, which keeps the button disabled
  // until a valid one is entered.
  const [email, setEmail] = useState(auth?.email ?? '');
  const { send, isBusy } = useBulkExport(props, onClose);
  const label = t('modularFolderBulkExport.sheet.emailLabel');
  return (
    <sheet.Paper>
      <sheet.Header onClose={onClose}>{t('modularFolderBulkExport.sheet.title')}</sheet.Header>
      <sheet.Content>
        <View style={styles.content}>
          <Text>{t('modularFolderBulkExport.sheet.content')}</Text>
          <ZInput
            label={label}
            accessibilityLabel={label}
            value={email}
            onChangeText={setEmail}
            keyboardType="email-address"
            autoCapitalize="none"
            autoCorrect={false}
          />
          <Callout backgroundColor="#FDF3ED" borderColor="ORANGE_BASIC" style={styles.notice}>
            <Text>{t('modularFolderBulkExport.sheet.contentAfter')}</Text>
          </Callout>
        </View>
      </sheet.Content>
      <sheet.Footer>
        <Button
          text={t('validate')}
          disabled={!isEmailValid(email)}
          loading={isBusy}
          style={styles.button}
          onPress={() => void send(email)}
        />
      </sheet.Footer>
    </sheet.Paper>
  );
}

/** Asks where the reports on the chosen records are to be sent. */
export const ModularFolderBulkExportSheet = sheet.create<BulkExportProps>(() => BulkExport);

const styles = StyleSheet.create({
  content: { gap: Spacing.S16, paddingVertical: Spacing.S16 },
  notice: { padding: Spacing.S12 },
  button: { flex: 1, minHeight: 48 },
});
