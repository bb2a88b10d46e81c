/*
 * Lays the room's current messages from the store over the results of the last search, so that
 * edits show and removed messages vanish without a new search.
 */
import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import { MessageHelper } from 'shared/core/modules/message';
import { MessageDataSelectors } from 'shared/core/modules/messageData';
import { useMeshContext } from 'shared/uiKit/hooks';
import { type DisplayableResult, SearchConversationContext } from './SearchConversationContext';

/** What was found, as it reads now: people go on to edit and remove messages. */
export function useCurrentResults(roomId: string): readonly DisplayableResult[] {
  const results = useMeshContext(SearchConversationContext, (fields) => fields.results);
  const messages = useSelector(MessageDataSelectors.selectMessageDataForRoom(roomId));
  return useMemo(
    () =>
      results.flatMap((result) => {
        // A message that the store doesn't hold stays as the search read it.
        const message = messages[result.message.id] ?? result.message;
        // An empty array drops the row, and the count above the list falls with it.
        if (!MessageHelper.isUserMessage(message) || MessageHelper.isDeleted(message)) return [];
        return { ...result, message };
      }),
    [results, messages],
  );
}
