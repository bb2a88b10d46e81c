import type { ComponentType } from 'react';
import type { UserMessage } from 'shared/core/domain/message';
import { MessageAudio } from './audio/MessageAudio';
import { MessageSummaryBubble } from './MessageSummaryBubble';
import { MessageText } from './text/MessageText';
import type { MessageBodyProps } from './types';

type Bodies = {
  readonly [Type in UserMessage['type']]: ComponentType<MessageBodyProps<Type>> | ComponentType<MessageBodyProps>;
};

/** What draws each kind of message. */
const bodies: Bodies = {
  text: MessageText,
  image: MessageSummaryBubble,
  video: MessageSummaryBubble,
  audio: MessageAudio,
  document: MessageSummaryBubble,
  geolocation: MessageSummaryBubble,
};

export const getMessageBody = ({ type }: UserMessage) => bodies[type] as ComponentType<MessageBodyProps>;
