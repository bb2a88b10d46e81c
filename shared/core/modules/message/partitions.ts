/*
 * Reads and replaces a message's editable words, wherever its type keeps them. Reader and writer
 * must cover the same types: for the others one gives undefined and the other does nothing.
 */
import type { InputPartition, Message } from '../../domain/message';
import { MessageHelper } from './messageHelper';

const { hasCaptionEditionCapability, isAudio, isText, isUserMessage } = MessageHelper;

/** The words that can be edited: the text, the caption or the transcription. */
export function getMessageInputPartitions(message: Message): readonly InputPartition[] | undefined {
  if (isText(message)) return message.text;
  // Undefined as well while there is no attachment; the writer then drops the words, having
  // nowhere to put them.
  if (hasCaptionEditionCapability(message)) return message.attachment?.caption;
  return isAudio(message) ? message.attachment?.transcription : undefined;
}

/** Changes the message that it is given. */
export function setMessageInputPartitions(message: Message, words: readonly InputPartition[]): void {
  if (isText(message)) message.text = words;
  else if (hasCaptionEditionCapability(message) && message.attachment) message.attachment.caption = words;
  else if (isAudio(message) && message.attachment) message.attachment.transcription = words;
}

/**
 * Counts the emoji keys, whatever they hold.
 */
export const messageHasReactions = (message: Message): boolean =>
  isUserMessage(message) && Object.keys(message.reactions).length > 0;
