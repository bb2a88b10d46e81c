import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import { audioPlayer } from 'platform/audioPlayer';
import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { MessageHelper, utils } from 'shared/core/modules/message';
import { MessageDataSelectors } from 'shared/core/modules/messageData';

const HeardMessageContext = createContext<(messageKey: string) => void>(() => {});

/** Takes the key of the voice message that somebody begins to listen to. */
export const useHearMessage = () => useContext(HeardMessageContext);

const selectIsThere = weakMapMemoize((roomId: string, messageKey: string | undefined) =>
  createSelector([MessageDataSelectors.selectMessageDataForRoom(roomId)], (messages) =>
    Object.values(messages).some(
      (message) => utils.getKeyFromMessage(message) === messageKey && !MessageHelper.isDeleted(message),
    ),
  ),
);

/**
 * A voice message is heard to its end, also when its row is long out of sight, unless it's removed or the conversation
 * closes.
 */
export function HeardMessage({ roomId, children }: { roomId: string; children: ReactNode }) {
  const [heardKey, hear] = useState<string>();
  const isThere = useSelector(selectIsThere(roomId, heardKey));
  useEffect(() => (isThere ? () => audioPlayer.pause() : undefined), [isThere]);
  return <HeardMessageContext value={hear}>{children}</HeardMessageContext>;
}
