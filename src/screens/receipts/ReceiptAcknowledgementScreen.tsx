import { useTranslation } from 'react-i18next';
import { DefaultLayoutHeader, HeaderIconButton } from 'shared/uiKit';
import { keepCovered, type ScreenRecord, useNavigationService, useRouteService } from 'src/navigation';
import { ReadAcknowledgement } from './ReadAcknowledgement';

export type ReceiptAcknowledgementParams = { roomId: string; messageId: string };

function ReceiptAcknowledgementHeader() {
  const { t } = useTranslation();
  const navigationService = useNavigationService();
  return (
    <DefaultLayoutHeader
      headerTitle={t('messageInfo')}
      headerLeft={
        <HeaderIconButton
          icon="chevron-left"
          accessibilityLabel={t('close')}
          onPress={() => navigationService.goBack()}
        />
      }
    />
  );
}

function ReceiptAcknowledgementPage() {
  const routeService = useRouteService<ReceiptAcknowledgementParams>();
  return (
    <ReadAcknowledgement
      roomId={routeService.getParam('roomId', '')}
      messageId={routeService.getParam('messageId', '')}
    />
  );
}

export const ReceiptAcknowledgementScreen: ScreenRecord = {
  Component: ReceiptAcknowledgementPage,
  NavigationOptions: { ...keepCovered, header: () => <ReceiptAcknowledgementHeader /> },
};
