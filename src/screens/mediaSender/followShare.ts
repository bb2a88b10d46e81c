import { StackActions } from '@react-navigation/native';
import { receivedShares } from 'platform/sharing/receivedShares';
import { navigationService } from 'src/navigation';
import type { ConversationParams } from 'src/screens/conversation/types';

/** Its screens go. Those of an earlier share, which people were looking at when this one came, wait under them. */
function endShare(): void {
  receivedShares.settle().catch(console.error);
  const routes = navigationService.getCurrentState()?.routes ?? [];
  const position = routes.findLastIndex(({ name }) => name === 'RoomSelection');
  if (position > 0) navigationService.dispatch(StackActions.pop(routes.length - position));
}

/** To the room that got what another app has shared. */
export function followShare(room: Pick<ConversationParams, 'roomId' | 'hasSent' | 'defaultInput'>): void {
  endShare();
  navigationService.navigate('ConversationMessenger', room);
}

/** Without giving it to any room. */
export function leaveShare(): void {
  endShare();
  navigationService.navigate('Home');
}
