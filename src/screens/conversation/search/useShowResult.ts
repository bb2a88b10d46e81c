import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { MessageListContext } from 'shared/components/messageListContext';
import { showInfo } from 'shared/core/modules/alert';
import { useMeshContext } from 'shared/uiKit/hooks';
import { navigationService } from 'src/navigation';
import { SearchConversationContext, type SearchResult } from './SearchConversationContext';

/** The panel is out of the way by then. */
const HIGHLIGHT_DELAY = 500;

/** Leads to a message that was found, where it stands in the conversation. */
export function useShowResult(roomId: string): (result: SearchResult) => Promise<void> {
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
  return async (result) => {
    // Where the messages are on screen already, the conversation keeps its way back.
    if (navigationService.getCurrentRoomId() !== roomId)
      navigationService.navigate('ConversationMessenger', { roomId });
    try {
      await messageListHandle.current?.scrollToMessage(result.id);
    } catch (error) {
      // What isn't on the phone can't be shown without network.
      console.error(error);
      dispatch(showInfo({ title: t('offlineDefaultTitle'), message: t('offlineDefaultMessage') }));
      return;
    }
    setResult(result);
    setSearching(false);
    await new Promise((resolve) => setTimeout(resolve, HIGHLIGHT_DELAY));
    highlightMessage(result.id);
  };
}
