import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { Api } from 'shared/core/backend/api';
import { Firestore } from 'shared/core/backend/documents';
import type { RawSearchResult } from 'shared/core/backend/raw/calls';
import type { UserMessage } from 'shared/core/domain/message';
import { showError, showInfo } from 'shared/core/modules/alert';
import { isOfflineFailure } from 'shared/core/modules/apiCalls';
import type { Messages } from 'shared/core/modules/message/order';
import { selectBlockedUserIds, selectCurrentUserId } from 'shared/core/modules/user';
import { trackEvent } from 'shared/core/runtime/analytics';
import { toChunks } from 'shared/core/runtime/helpers';
import { createMeshContext, useLatest, useMeshContextSetup } from 'shared/uiKit/hooks';

export type SearchResult = RawSearchResult;
export type DisplayableResult = { readonly searchResult: SearchResult; readonly message: UserMessage };

type Search = {
  /** As it was typed. */
  readonly query: string;
  /** Of the last search, the newest message first. */
  readonly results: readonly DisplayableResult[];
  /** The one that the user was led to last. */
  readonly result?: SearchResult;
  readonly hasSearched: boolean;
  readonly fetching: boolean;
};

type SearchConversation = Search & {
  /** Whether the panel is shown. */
  searching: boolean;
  setSearching: (searching: boolean) => void;
  setQuery: (query: string) => void;
  setResult: (result: SearchResult | undefined) => void;
  executeSearch: () => Promise<void>;
  /** Another room begins with nothing. */
  setRoomId: (roomId: string) => void;
  reset: (hide: boolean) => void;
};

export const SearchConversationContext = createMeshContext<SearchConversation>();

const nothing: Search = { query: '', results: [], hasSearched: false, fetching: false };

function useDisplayableResults() {
  const userId = useSelector(selectCurrentUserId) ?? '';
  const blockedUserIds = useSelector(selectBlockedUserIds);
  return async (roomId: string, found: readonly SearchResult[]): Promise<DisplayableResult[]> => {
    // One by one, a hundred messages would take seconds.
    const ids = toChunks(found.map(({ id }) => id));
    const read = await Promise.all(ids.map((some) => Firestore.fetchNamedMessages(some, roomId, userId)));
    const messages: Messages = Object.assign({}, ...read);
    return found.flatMap((searchResult) => {
      const message = messages[searchResult.id];
      // The conversation doesn't show what blocked people write: nobody could be led there.
      if (!message || message.type === 'log' || message.senderId in blockedUserIds) return [];
      return { searchResult, message };
    });
  };
}

/** The last search in a room outlives its panel. */
export function SearchConversationContextProvider({ children }: { children: ReactNode }) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const [searching, setSearching] = useState(false);
  const [search, setSearch] = useState(nothing);
  const change = useCallback((changes: Partial<Search>) => setSearch((before) => ({ ...before, ...changes })), []);
  const boundRoomId = useRef('');
  /** Only the newest search may show what it found, and none that was given up. */
  const newestSearch = useRef<object>(undefined);
  const readResults = useDisplayableResults();

  const reset = useCallback((hide: boolean) => {
    newestSearch.current = undefined;
    setSearch(nothing);
    if (hide) setSearching(false);
  }, []);
  // The next person hears nothing of it.
  useEffect(() => () => reset(false), [reset]);
  const setRoomId = useCallback(
    (roomId: string) => {
      if (roomId === boundRoomId.current) return;
      boundRoomId.current = roomId;
      reset(true);
    },
    [reset],
  );

  async function executeSearch() {
    const { query } = search;
    const roomId = boundRoomId.current;
    const thisSearch = {};
    newestSearch.current = thisSearch;
    change({ fetching: true, hasSearched: true });
    trackEvent({ eventName: 'Search Message', room_id: roomId, content: query });
    try {
      const results = await readResults(roomId, await Api.searchMessagesInRoom({ roomId, query }));
      if (newestSearch.current === thisSearch) change({ results, result: undefined, fetching: false });
    } catch (error) {
      console.error(error);
      if (newestSearch.current !== thisSearch) return;
      // What an older search found would pass for an answer to this one.
      setSearch({ ...nothing, query });
      dispatch(
        isOfflineFailure(error)
          ? showInfo({ title: t('offlineDefaultTitle'), message: t('offlineDefaultMessage') })
          : showError({ title: t('serverError') }),
      );
    }
  }
  const latestSearch = useLatest(executeSearch);

  const value = useMeshContextSetup<SearchConversation>({
    ...search,
    searching,
    setSearching,
    setQuery: useCallback((query: string) => change({ query }), [change]),
    setResult: useCallback((result: SearchResult | undefined) => change({ result }), [change]),
    executeSearch: useCallback(() => latestSearch.current(), [latestSearch]),
    setRoomId,
    reset,
  });
  return <SearchConversationContext value={value}>{children}</SearchConversationContext>;
}
