/*
 * Slides the search over the conversation while the shared context says `searching`, and tells
 * that context which room it is for. Since the open state and the last search both live in the
 * context, closing the panel only flips a flag, and the results are there again at the next
 * opening.
 */
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { selectRoom } from 'shared/core/modules/room';
import { SlidePanel } from 'shared/uiKit';
import { useMeshContext } from 'shared/uiKit/hooks';
import { SearchConversationContext } from './SearchConversationContext';
import { SearchScreen } from './SearchScreen';

type SearchPanelProps = { roomId: string; portalHostname: string };

/** Looks through the messages of one room. */
export function SearchPanel({ roomId, portalHostname }: SearchPanelProps) {
  const { t } = useTranslation();
  // Without the room in the store the panel stays empty, so SearchScreen is never mounted for a
  // room that isn't there.
  const isRoomThere = useSelector(selectRoom(roomId)) !== undefined;
  const { searching, setSearching, setRoomId } = useMeshContext(SearchConversationContext, (fields) => ({
    searching: fields.searching,
    setSearching: fields.setSearching,
    setRoomId: fields.setRoomId,
  }));
  // The same id again changes nothing; a different one clears the search and hides the panel.
  useEffect(() => setRoomId(roomId), [setRoomId, roomId]);
  // Whoever is led out of the conversation with the panel open comes back to the messages.
  useEffect(() => () => setSearching(false), [setSearching]);
  return (
    <SlidePanel name={t('search')} open={searching} onClose={() => setSearching(false)} portalHostname={portalHostname}>
      {isRoomThere && <SearchScreen roomId={roomId} />}
    </SlidePanel>
  );
}
