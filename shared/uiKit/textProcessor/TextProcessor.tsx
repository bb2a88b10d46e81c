import { type ComponentType, memo, useCallback, useMemo } from 'react';
import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import { Text, type TextProps } from '../text';
import { type ColorValue, resolveColor } from '../theme';
import { AutoLink, type LinkSettings } from './AutoLink';
import { getTextProcessorRegex, type LinkMatcher } from './matchers';

type TextProcessorProps = LinkSettings & {
  children?: string;
  textStyle?: StyleProp<TextStyle>;
  /** Draws each piece of plain text. */
  textComponent?: ComponentType<TextProps>;
  textComponentProps?: Omit<TextProps, 'children' | 'style'>;
  /** The words that a search has found in the text. */
  highlight?: readonly string[];
  highlightColor?: ColorValue;
};

/** A text that somebody wrote, with its links to press and the words that a search has found in it. */
export const TextProcessor = memo(function TextProcessor({
  children,
  textStyle,
  textComponent: TextComponent = Text,
  textComponentProps,
  highlight,
  highlightColor = 'YELLOW_ZELFOR',
  ...linkSettings
}: TextProcessorProps) {
  const matchers = useMemo(() => {
    const style = StyleSheet.flatten([textStyle, { backgroundColor: resolveColor(highlightColor) }]);
    return getTextProcessorRegex(highlight).map(({ pattern }): LinkMatcher => ({ pattern, isPaint: true, style }));
  }, [highlight, highlightColor, textStyle]);
  const renderText = useCallback(
    (text: string) => (
      <TextComponent {...textComponentProps} style={textStyle}>
        {text}
      </TextComponent>
    ),
    [TextComponent, textComponentProps, textStyle],
  );
  if (!children) return null;
  return (
    <AutoLink {...linkSettings} matchers={matchers} renderText={renderText} textStyle={textStyle}>
      {children}
    </AutoLink>
  );
});
