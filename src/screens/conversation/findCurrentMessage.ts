import type { UserMessage } from 'shared/core/domain/message';
import { MessageHelper } from 'shared/core/modules/message';
import { MessageDataSelectors, type MessageDataSlice } from 'shared/core/modules/messageData';

/** What waited when somebody chose it may have left since, and its copy has another id. */
export function findCurrentMessage(state: MessageDataSlice, roomId: string, message: UserMessage): UserMessage {
  if (MessageHelper.isPersisted(message)) return message;
  const messages = Object.values(MessageDataSelectors.selectMessageDataForRoom(roomId)(state));
  return messages.filter(MessageHelper.isUserMessage).find((each) => each.optimisticId === message.id) ?? message;
}
