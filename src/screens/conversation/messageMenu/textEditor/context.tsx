import { createContext, type PropsWithChildren, useCallback, useContext, useMemo, useState } from 'react';
import type { UserMessage } from 'shared/core/domain/message';

type EditedMessage = {
  /** As it was when somebody began to edit it. */
  readonly selectedMessage?: UserMessage;
  readonly setSelectedMessage: (message?: UserMessage) => void;
};

export const MessageTextEditorContext = createContext<EditedMessage>({ setSelectedMessage() {} });

/**
 * Belongs around a conversation: there is one message at most whose words are being edited in it. A notification leads the
 * same screen to another room, where they are none of the room's.
 */
export function MessageTextEditorProvider({ roomId, children }: PropsWithChildren<{ roomId: string }>) {
  const [edited, setEdited] = useState<{ readonly roomId: string; readonly message?: UserMessage }>();
  const selectedMessage = edited?.roomId === roomId ? edited.message : undefined;
  const value = useMemo(
    () => ({ selectedMessage, setSelectedMessage: (message?: UserMessage) => setEdited({ roomId, message }) }),
    [selectedMessage, roomId],
  );
  return <MessageTextEditorContext value={value}>{children}</MessageTextEditorContext>;
}

export const useEditedMessage = (): UserMessage | undefined => useContext(MessageTextEditorContext).selectedMessage;

export const useStartEditingMessageText = (): ((message: UserMessage) => void) =>
  useContext(MessageTextEditorContext).setSelectedMessage;

export function useStopEditingMessageText(): () => void {
  const { setSelectedMessage } = useContext(MessageTextEditorContext);
  return useCallback(() => setSelectedMessage(undefined), [setSelectedMessage]);
}
