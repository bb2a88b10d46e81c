/*
 * Makes a screen out of ReadAcknowledgement: the page takes the room and the message from the
 * route's params, and the record hands the navigator the page together with its options.
 */
import { keepCovered, ScreenHeader, type ScreenRecord, useRouteService } from 'src/navigation';
import { useLeaveWhenLost } from 'src/screens/conversation/useLeaveWhenLost';
import { ReadAcknowledgement } from './ReadAcknowledgement';

export type ReceiptAcknowledgementParams = { roomId: string; messageId: string };

function ReceiptAcknowledgementPage() {
  const routeService = useRouteService<ReceiptAcknowledgementParams>();
  const roomId = routeService.getParam('roomId', '');
  useLeaveWhenLost(roomId);
  return <ReadAcknowledgement roomId={roomId} messageId={routeService.getParam('messageId', '')} />;
}

/**
 * The header comes after the spread, so it wins over one that keepCovered might bring along.
 */
export const ReceiptAcknowledgementScreen: ScreenRecord = {
  Component: ReceiptAcknowledgementPage,
  NavigationOptions: { ...keepCovered, header: () => <ScreenHeader titleKey="messageInfo" /> },
};
