/*
 * Draws what usePlaceSearch knows as a list under the field: the suggestions, footers for loading,
 * failure or no result, and the source of the places. A tapped row is resolved by the search, and
 * onChosen then lets the parent end it.
 */
import { ScrollView, StyleSheet } from 'react-native';
import type { PlaceSuggestion } from 'shared/core/geocoding';
import { FontSize, LoadingFooter, LoadMoreErrorFooter, NoResultFooter, Pressable, Spacing } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { decorateText } from './decorateText';
import { PoweredByWithContainer } from './PoweredBy';
import type { usePlaceSearch } from './usePlaceSearch';

type PlaceSuggestionsProps = { search: ReturnType<typeof usePlaceSearch>; onChosen: () => void };

export function PlaceSuggestions({ search, onChosen }: PlaceSuggestionsProps) {
  // hasFailed and isUnknown can both be true, for instance when an earlier empty answer is still
  // kept; the failure is then shown alone.
  const { suggestions, isLoading, hasFailed, isUnknown } = search;
  async function choose(suggestion: PlaceSuggestion): Promise<void> {
    // Only a failure keeps the list open for another try. An outcome of "nothing" closes it too,
    // unlike a submit from the keyboard.
    if ((await search.choose(suggestion)) !== 'failed') onChosen();
  }
  // Persisting taps lets the first tap on a row choose it while the keyboard is up, instead of
  // only dismissing the keyboard.
  return (
    // No larger than the list: a tap below it ends the search.
    <ScrollView keyboardShouldPersistTaps="always" style={styles.list}>
      {suggestions.map((suggestion, index) => (
        <Pressable
          key={suggestion.place_id}
          style={dimmedWhilePressed(styles.row)}
          onPress={() => void choose(suggestion)}
        >
          {decorateText(index, suggestion.description, suggestion.matched_substrings, styles.text, styles.match)}
        </Pressable>
      ))}
      {isLoading && <LoadingFooter />}
      {hasFailed && <LoadMoreErrorFooter />}
      {isUnknown && !hasFailed && <NoResultFooter />}
      {suggestions.length > 0 && <PoweredByWithContainer />}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 0 },
  row: { minHeight: 48, justifyContent: 'center', paddingHorizontal: Spacing.S16 },
  text: { fontSize: FontSize.BODY },
  match: { fontFamily: 'Apercu-Medium' },
});
