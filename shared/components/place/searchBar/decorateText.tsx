/*
 * Splits a suggestion's description into plain and highlighted pieces of text.
 */
import type { TextStyle } from 'react-native';
import type { PlaceSuggestion } from 'shared/core/geocoding';
import { Text } from 'shared/uiKit';

type Match = NonNullable<PlaceSuggestion['matched_substrings']>[number];

/** One line, in which that stands out which somebody has written. */
export function decorateText(
  index: number,
  description: string,
  matches: readonly Match[] = [],
  baseStyle?: TextStyle,
  highlightStyle?: TextStyle,
) {
  const pieces: { text: string; at: number; isMatch: boolean }[] = [];
  let cursor = 0;
  // Adds the text from the cursor up to end. For "Paris, France" with a match at 0 of length 3,
  // the cuts at 0, 3 and 13 give nothing, "Par" and "is, France". The cursor never goes back, so
  // overlapping matches repeat no text.
  const cut = (end: number, isMatch: boolean) => {
    if (end > cursor) pieces.push({ text: description.slice(cursor, end), at: cursor, isMatch });
    cursor = Math.max(cursor, end);
  };
  for (const { offset, length } of matches) {
    cut(offset, false);
    cut(offset + length, true);
  }
  cut(description.length, false);
  return (
    <Text numberOfLines={1} style={baseStyle} testID={`place-selection-result-${index}`}>
      {pieces.map(({ text, at, isMatch }) => (
        <Text key={at} style={[baseStyle, isMatch && highlightStyle]}>
          {text}
        </Text>
      ))}
    </Text>
  );
}
