import type { UserMessage } from 'shared/core/domain/message';

/** What the component that draws a kind of message is given. */
export type MessageBodyProps<Type extends UserMessage['type'] = UserMessage['type']> = {
  roomId: string;
  message: Extract<UserMessage, { type: Type }>;
  /** The message that this one answers, as far as it is loaded. */
  answer?: UserMessage;
  /** Opens what can be done with the message. */
  onLongPress: (message: UserMessage) => void;
  /** The width of the list. */
  sizerWidth: number;
};
