import { keepCovered, ScreenHeader, type ScreenRecord, useRouteService } from 'src/navigation';
import { ReadAcknowledgement } from './ReadAcknowledgement';

export type ReceiptAcknowledgementParams = { roomId: string; messageId: string };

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
  NavigationOptions: { ...keepCovered, header: () => <ScreenHeader titleKey="messageInfo" /> },
};
