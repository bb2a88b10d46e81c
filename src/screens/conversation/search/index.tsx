/*
 * Puts the search into a conversation; it has to be rendered below
 * SearchConversationContextProvider, since SearchPanel reads that context.
 */
import { ResultSteps } from './ResultSteps';
import { SearchPanel } from './SearchPanel';

export { OpenSearchButton } from './OpenSearchButton';
export { SearchConversationContext, SearchConversationContextProvider } from './SearchConversationContext';

export const ConversationSearch = ({ roomId }: { roomId: string }) => (
  <>
    <ResultSteps roomId={roomId} />
    <SearchPanel roomId={roomId} portalHostname="HOME_STACK" />
  </>
);
