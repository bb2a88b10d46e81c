import { CommonActions } from '@react-navigation/native';
import { useAndroidBackHandler } from 'shared/uiKit/hooks';
import { navigationService, useRouteService } from 'src/navigation';
import type { ConversationParams } from './types';

/** Back leads to the list of conversations, whatever opened this one, unless it came from a place of its own. */
export function leaveConversation({ backOptions }: Pick<ConversationParams, 'backOptions'>): void {
  navigationService.navigate(backOptions?.routeName ?? 'Home', backOptions?.params);
}

/** The phone's own "back" leads from what surrounds a chat to the chat, which still knows where it was opened from. */
export function useAndroidBackToMessenger(): void {
  const routeService = useRouteService<Pick<ConversationParams, 'roomId'>>();
  useAndroidBackHandler(() => {
    const params = { roomId: routeService.getParam('roomId'), screen: 'ConversationMessenger' };
    navigationService.dispatch(CommonActions.navigate({ name: 'Conversation', params, merge: true, pop: true }));
    return true;
  });
}
