/*
 * Picks the component that draws the body of a user's message from the message's type, so that
 * callers need no switch of their own.
 */
import type { ComponentType } from 'react';
import type { UserMessage } from 'shared/core/domain/message';
import { MessageAudio } from './audio/MessageAudio';
import { MessageDocument } from './document/MessageDocument';
import { MessageGeolocation } from './geolocation/MessageGeolocation';
import { MessageImage } from './media/MessageImage';
import { MessageVideo } from './media/MessageVideo';
import { MessageText } from './text/MessageText';
import type { MessageBodyProps } from './types';

/**
 * Mapped over the union of message types: a type without an entry in the table doesn't compile.
 */
type Bodies = {
  readonly [Type in UserMessage['type']]: ComponentType<MessageBodyProps<Type>> | ComponentType<MessageBodyProps>;
};

/** What draws each kind of message. */
const bodies: Bodies = {
  text: MessageText,
  image: MessageImage,
  video: MessageVideo,
  audio: MessageAudio,
  document: MessageDocument,
  geolocation: MessageGeolocation,
};

/**
 * The cast drops the tie between type and component, so the result must be given the same message
 * that picked it.
 */
export const getMessageBody = ({ type }: UserMessage) => bodies[type] as ComponentType<MessageBodyProps>;
