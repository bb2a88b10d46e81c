import { navigationService } from 'src/navigation';
import type { ConversationParams } from './types';

/** Back leads to the list of conversations, whatever opened this one, unless it came from a place of its own. */
export function leaveConversation({ backOptions }: Pick<ConversationParams, 'backOptions'>): void {
  navigationService.navigate(backOptions?.routeName ?? 'Home', backOptions?.params);
}
