/*
 * Shows a bar with one button that shares the record as a report. useShareReport does the work and
 * gives back the press handler, the busy flag and an element that has to be rendered with the
 * button.
 */
import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useShareReport } from 'shared/components/modular/reports';
import { Button, HideWhenKeyboard, Spacing, styleObject } from 'shared/uiKit';

type ModularFolderDetailsFooterProps = { schemaId: string; modularFolderId: string };

/** Shares the record's report. */
export function ModularFolderDetailsFooter({ schemaId, modularFolderId }: ModularFolderDetailsFooterProps) {
  const { t } = useTranslation();
  const button = useRef<View>(null);
  const { shareReport, isGenerating, shareReportElement } = useShareReport({
    schemaId,
    modularFolderId,
    anchorRef: button,
  });
  // The hook's element stands outside HideWhenKeyboard, so it doesn't go away with the bar. While
  // a report is being made the button is disabled, and a second press can't start another.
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
            onPress={shareReport}
          />
        </View>
      </HideWhenKeyboard>
      {shareReportElement}
    </>
  );
}

const styles = StyleSheet.create({ footer: { padding: Spacing.S16 } });
