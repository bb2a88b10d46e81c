import { useCallback, useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { MessageListContext } from 'shared/components/messageListContext';
import { showInfo } from 'shared/core/modules/alert';
import { useMeshContext } from 'shared/uiKit/hooks';
import { navigationService } from 'src/navigation';
import { SearchConversationContext, type SearchResult } from './SearchConversationContext';

/** The panel is out of the way by then. */
const HIGHLIGHT_DELAY = 500;

/** Leads to a message that was found, where it stands in the conversation, unless the user gives up before it is there. */
export function useShowResult(roomId: string) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { messageListHandle, highlightMessage } = useMeshContext(MessageListContext, (fields) => ({
    messageListHandle: fields.messageListHandle,
    highlightMessage: fields.highlightMessage,
  }));
  const { setResult, setSearching } = useMeshContext(SearchConversationContext, (fields) => ({
    setResult: fields.setResult,
    setSearching: fields.setSearching,
  }));
  const awaited = useRef<SearchResult>(undefined);
  const giveUp = useCallback(() => {
    if (awaited.current) messageListHandle.current?.giveUp();
    awaited.current = undefined;
  }, [messageListHandle]);
  useEffect(() => giveUp, [giveUp]);

  const showResult = async (result: SearchResult) => {
    awaited.current = result;
    // Where the messages are on screen already, the conversation keeps its way back.
    if (navigationService.getCurrentRoomId() !== roomId)
      navigationService.navigate('ConversationMessenger', { roomId });
    try {
      await messageListHandle.current?.scrollToMessage(result.id);
    } catch (error) {
      console.error(error);
      if (awaited.current !== result) return;
      awaited.current = undefined;
      // What isn't on the phone can't be shown without network.
      dispatch(showInfo({ title: t('offlineDefaultTitle'), message: t('offlineDefaultMessage') }));
      return;
    }
    if (awaited.current !== result) return;
    awaited.current = undefined;
    setResult(result);
    setSearching(false);
    await new Promise((resolve) => setTimeout(resolve, HIGHLIGHT_DELAY));
    highlightMessage(result.id);
  };
  return { showResult, giveUp };
}
