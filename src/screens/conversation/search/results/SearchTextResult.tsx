/*
 * Draws the words of a found message in at most six lines, beginning near the first match where
 * that would otherwise be out of sight.
 */
import type { StyleProp, TextStyle } from 'react-native';
import type { InputPartition } from 'shared/core/domain/message';
import { PartitionTextView } from '../../message/text/PartitionTextView';
import type { SearchResult } from '../SearchConversationContext';
import { startNearMatch } from './startNearMatch';

const MOST_LINES = 6;

type SearchTextResultProps = {
  result: SearchResult;
  text: readonly InputPartition[] | undefined;
  style?: StyleProp<TextStyle>;
};

/** What somebody wrote, with what was found in it painted. */
export function SearchTextResult({ result, text, style }: SearchTextResultProps) {
  // A document without a filename has no words: its card shows the icon alone.
  if (!text) return null;
  return (
    <PartitionTextView
      dark
      partitions={startNearMatch(text, result.matches)}
      highlight={result.matches}
      textStyle={style}
      numberOfLines={MOST_LINES}
    />
  );
}
