import { audioPlayer } from 'platform/audioPlayer';
import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { MessageHelper } from 'shared/core/modules/message';
import { MessageDataSelectors, type MessageDataSlice } from 'shared/core/modules/messageData';

const HeardMessageContext = createContext<(messageId: string) => void>(() => {});

/** Takes the voice message that somebody begins to listen to. */
export const useHearMessage = () => useContext(HeardMessageContext);

const selectIsThere = (roomId: string, messageId: string | undefined) => (state: MessageDataSlice) => {
  const message = MessageDataSelectors.selectMessageInRoom(roomId, messageId)(state);
  return message !== undefined && !(MessageHelper.isUserMessage(message) && MessageHelper.isDeleted(message));
};

/**
 * A voice message is heard to its end, also when its row is long out of sight, unless it's removed or the conversation
 * closes.
 */
export function HeardMessage({ roomId, children }: { roomId: string; children: ReactNode }) {
  const [heardId, hear] = useState<string>();
  const isThere = useSelector(selectIsThere(roomId, heardId));
  useEffect(() => (isThere ? () => audioPlayer.pause() : undefined), [isThere]);
  return <HeardMessageContext value={hear}>{children}</HeardMessageContext>;
}
