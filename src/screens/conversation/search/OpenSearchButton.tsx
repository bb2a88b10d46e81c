/*
 * Draws the button that turns on the search of a conversation, by way of the context it shares
 * with the other parts of the search, and names the event to track.
 */
import { useTranslation } from 'react-i18next';
import { TrackedHeaderIconButton } from 'shared/uiKit';
import { useMeshContext } from 'shared/uiKit/hooks';
import { SearchConversationContext } from './SearchConversationContext';

/** For the header of a conversation. */
export function OpenSearchButton({ roomId }: { roomId: string }) {
  const { t } = useTranslation();
  // Only the setter is picked, as the button shows nothing of the search itself.
  const setSearching = useMeshContext(SearchConversationContext, (fields) => fields.setSearching);
  return (
    <TrackedHeaderIconButton
      icon="search-md"
      accessibilityLabel={t('searchSimple')}
      onPress={() => setSearching(true)}
      getTrackingEvent={() => ({ eventName: 'Click on Search', room_id: roomId, from: 'conversation_header' })}
    />
  );
}
