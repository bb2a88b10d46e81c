/*
 * Puts a button for the export below a room's page, and the form in a panel that slides up.
 * Whether the panel is open isn't known here but to the parent: the button asks for 'report', and
 * the panel shows as long as `openedPanel` says so.
 */
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { ActionFooter, HideWhenKeyboard, SlidePanel, styleObject } from 'shared/uiKit';
import type { ConversationDetailsPanel } from 'src/screens/conversation/types';
import { ReportGenerator } from './ReportGenerator';

type RoomReportSectionProps = {
  roomId: string;
  openedPanel?: ConversationDetailsPanel;
  setOpenedPanel: (panel?: ConversationDetailsPanel) => void;
  portalHostname?: string;
};

/** The way to a document with all that a room keeps. */
export function RoomReportSection({ roomId, openedPanel, setOpenedPanel, portalHostname }: RoomReportSectionProps) {
  const { t } = useTranslation();
  const generate = t('generateTheReport');
  // Serves both the panel's own closing and the form, which calls it after an export that has
  // worked. A failed one leaves the panel open with its entries.
  const close = () => setOpenedPanel(undefined);
  return (
    <>
      <HideWhenKeyboard>
        <View style={styleObject.borderTop}>
          <ActionFooter
            backgroundColor="BACKGROUND_LIGHT"
            actions={[
              {
                id: 'room-export-button',
                text: generate,
                accessibilityLabel: generate,
                // One value names the opened panel, so asking for this one takes the place of
                // another that the parent had open.
                onPress: () => setOpenedPanel('report'),
              },
            ]}
          />
        </View>
      </HideWhenKeyboard>
      <SlidePanel
        name="RoomReport"
        title={t('generateReportTitle')}
        direction="up"
        open={openedPanel === 'report'}
        onClose={close}
        closeIcon="x-close"
        closeIconId="close-report-generator"
        portalHostname={portalHostname}
      >
        <ReportGenerator roomId={roomId} close={close} portalHostname={portalHostname} />
      </SlidePanel>
    </>
  );
}
