import { type RefObject, useEffect, useRef, useState } from 'react';
import { createMeshContext, useMeshContextSetup } from 'shared/uiKit/hooks';

/** Both settle once the list has reached its place, having loaded the messages around it where it had to. */
export type MessageListHandle = {
  scrollToMessage(messageId: string, animated?: boolean): Promise<void>;
  scrollToBottom(): Promise<void>;
  /** Leads whoever looks at something else to where they had stopped reading. */
  goOnReading(): Promise<void>;
  /** For whoever no longer waits for a message: it won't take them there. */
  giveUp(): void;
};

type MessageListContextValue = {
  /** Empty while no conversation is open. */
  messageListHandle: RefObject<MessageListHandle | null>;
  highlightedMessage?: string;
  /** Makes the message draw attention, once. */
  highlightMessage: (messageId: string) => void;
};

/** Lets any part of the app show a message of the open conversation. */
export const MessageListContext = createMeshContext<MessageListContextValue>();

/** What the provider of the context gives. */
export function useMessageListContext() {
  const messageListHandle = useRef<MessageListHandle>(null);
  const [highlightedMessage, highlightMessage] = useState<string>();
  // Only once it has been drawn: two changes in one go would cancel each other out.
  useEffect(() => {
    if (highlightedMessage === undefined) return undefined;
    const reset = setTimeout(() => highlightMessage(undefined), 0);
    return () => clearTimeout(reset);
  }, [highlightedMessage]);
  return useMeshContextSetup<MessageListContextValue>({ messageListHandle, highlightedMessage, highlightMessage });
}
