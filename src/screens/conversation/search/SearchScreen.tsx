/*
 * Turns typing into searches and lists what they found, to be picked from. Each change of the
 * field goes into the shared context and starts a timer; when that runs out, or on submit,
 * `executeSearch` takes the query from the context. While it is fetching, a preloader stands in
 * for the list; after that the results, brought up to date by `useCurrentResults`, appear below
 * their count. A picked one goes to `useShowResult`, which leads to the message and closes the
 * panel.
 */
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { FlatListWithEmptyState } from 'shared/components/flatListWithEmptyState';
import { selectRoomPoolId } from 'shared/core/modules/room';
import {
  DefaultLayoutHeader,
  HeaderIconButton,
  Preloader,
  SearchBar,
  Spacing,
  Text,
  useAnimationContext,
} from 'shared/uiKit';
import { useMaxSafeAreaInsets, useMeshContext, useNetworkReturn } from 'shared/uiKit/hooks';
import { MessageSearchResult } from './results/MessageSearchResult';
import { useResultLabel } from './results/useResultLabel';
import { type DisplayableResult, SearchConversationContext, type SearchResult } from './SearchConversationContext';
import { TrackedPressable } from './TrackedPressable';
import { useCurrentResults } from './useCurrentResults';
import { useShowResult } from './useShowResult';

/** The back end gives no more: there may be others. */
const MOST_RESULTS = 100;
/** Between two letters most people need less. */
const TYPING_PAUSE = 300;

/** Searches whenever the user stops typing for a moment, and at once on the keyboard's search key. */
function useTyping() {
  const { setQuery, executeSearch, reset } = useMeshContext(SearchConversationContext, (fields) => ({
    setQuery: fields.setQuery,
    executeSearch: fields.executeSearch,
    reset: fields.reset,
  }));
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined);
  // A timer left behind would start a search after the screen is gone.
  useEffect(() => () => clearTimeout(pause.current), []);
  return {
    type(text: string) {
      // Each letter starts the pause anew: letters at 0, 200 and 400 ms lead to one search, at 700
      // ms.
      clearTimeout(pause.current);
      // An emptied field drops the results and any search still on its way, and starts no timer.
      // With `false` the panel stays open.
      if (text === '') return reset(false);
      setQuery(text);
      // The timer may hold this `executeSearch` although the query was set only just now: the
      // context's function looks up its latest version when it is called, and so finds the new
      // text.
      pause.current = setTimeout(executeSearch, TYPING_PAUSE);
    },
    submit() {
      // Otherwise the timer of the last letter would run the same search a second time.
      clearTimeout(pause.current);
      void executeSearch();
    },
  };
}

/**
 * A count of 100 gets the refine text, 99 the plain one with its number. The live region lets a
 * screen reader announce a new count by itself, once it has finished speaking.
 */
function ResultCount({ count }: { count: number }) {
  const { t } = useTranslation();
  return (
    <Text size="SMALL" color="FONT_MEDIUM_EMPHASIS" accessibilityLiveRegion="polite" style={styles.count}>
      {t(count === MOST_RESULTS ? 'searchMessages.refine' : 'searchMessages.results', { count })}
    </Text>
  );
}

type ResultProps = {
  result: DisplayableResult;
  roomId: string;
  poolId?: string;
  onPick: (result: SearchResult) => void;
};

/**
 * A component for each row, because the label comes from a hook. The label sits on the pressable
 * since the card inside is hidden from screen readers.
 */
function Result({ result, roomId, poolId, onPick }: ResultProps) {
  const { message, searchResult } = result;
  return (
    <TrackedPressable
      accessibilityLabel={useResultLabel(result)}
      onPress={() => onPick(searchResult)}
      getTrackingEvent={() => ({ eventName: 'Click on Search Result', room_id: roomId })}
    >
      <MessageSearchResult poolId={poolId} message={message} searchResult={searchResult} />
    </TrackedPressable>
  );
}

function Results({ roomId, onPick }: { roomId: string; onPick: (result: SearchResult) => void }) {
  const poolId = useSelector(selectRoomPoolId(roomId));
  const results = useCurrentResults(roomId);
  // Before the first search there is no count, and the list may show its empty state. Afterwards
  // it is the other way round: a search that found nothing says so with a count of 0.
  const hasSearched = useMeshContext(SearchConversationContext, (fields) => fields.hasSearched);
  const { bottom } = useMaxSafeAreaInsets({ bottom: Spacing.S12 });
  return (
    <>
      {hasSearched && <ResultCount count={results.length} />}
      <FlatListWithEmptyState
        type="search"
        isEmptyStateEnabled={!hasSearched}
        data={results}
        keyExtractor={({ message }) => message.id}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
        contentContainerStyle={[styles.list, { paddingBottom: bottom }]}
        renderItem={({ item }) => <Result result={item} roomId={roomId} poolId={poolId} onPick={onPick} />}
      />
    </>
  );
}

/** What the panel of a search shows: a field, and below it what was found. */
export function SearchScreen({ roomId }: { roomId: string }) {
  const { t } = useTranslation();
  const { query, hasSearched, fetching, hasResults, setSearching } = useMeshContext(
    SearchConversationContext,
    (fields) => ({
      query: fields.query,
      hasSearched: fields.hasSearched,
      fetching: fields.fetching,
      hasResults: fields.results.length > 0,
      setSearching: fields.setSearching,
    }),
  );
  const { type, submit } = useTyping();
  // What was typed in a basement still waits for its answer.
  useNetworkReturn(() => query !== '' && !hasSearched && submit());
  // True once the panel has finished sliding in. The field's key changes with it, so the field is
  // mounted anew and only then takes the focus, unless earlier results are there to be looked at.
  const isThere = useAnimationContext().animationState === 'entered';
  const { showResult } = useShowResult(roomId);
  const [isOnTheWay, setOnTheWay] = useState(false);
  // The overlay stays until `showResult` is done, on success including the half second before the
  // highlight. A failed scroll is caught in there, so the overlay goes away then too.
  const pick = async (result: SearchResult) => {
    setOnTheWay(true);
    await showResult(result);
    setOnTheWay(false);
  };
  // Fetching unmounts `Results`, so the list of the next search starts at its top.
  return (
    <>
      <DefaultLayoutHeader
        centerHeader={false}
        headerOverflow
        headerLeft={
          <HeaderIconButton icon="chevron-left" accessibilityLabel={t('close')} onPress={() => setSearching(false)} />
        }
        header={
          <View style={styles.fill}>
            <SearchBar
              // A new field once the panel has come: a browser would scroll to one that gets the focus on its way.
              key={String(isThere)}
              isStatic
              value={query}
              onChange={type}
              placeholder={t('search')}
              autoFocus={isThere && !hasResults}
              onSubmit={submit}
              clearSearchShouldFocus
            />
          </View>
        }
      />
      <View style={styles.fill}>
        {fetching ? <Preloader absoluteFill transparent /> : <Results roomId={roomId} onPick={pick} />}
        {isOnTheWay && <Preloader absoluteFill backgroundColor="rgba(0, 0, 0, 0.2)" />}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  count: { padding: Spacing.S12 },
  list: { gap: Spacing.S8, paddingHorizontal: Spacing.S12 },
});
