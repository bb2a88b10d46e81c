import { Fragment, type ReactNode, useMemo } from 'react';
import { Linking, type StyleProp, type TextStyle } from 'react-native';
import { Text } from '../text';
import { findPieces, type TextMatch, type TextPiece } from './findPieces';
import { LinkText } from './LinkText';
import {
  customAutoLinkUrlMatcher,
  frenchPhoneMatcher,
  IntlPhoneMatcher,
  type LinkMatcher,
  mailMatcher,
} from './matchers';

export type LinkSettings = {
  enableLinks?: boolean;
  enableMail?: boolean;
  enablePhone?: boolean;
  /** Laid over the text's style. */
  linkStyle?: StyleProp<TextStyle>;
  onLongPress?: (address: string, match: TextMatch) => void;
};

type AutoLinkProps = LinkSettings & {
  children: string;
  /** Asked before those for links, but after the one for mail addresses. */
  matchers?: readonly LinkMatcher[];
  /** Draws a piece without matches. */
  renderText?: (text: string) => ReactNode;
  textStyle?: StyleProp<TextStyle>;
};

/** Between words that are written from the right, a number's groups would be drawn in reverse. */
const keepDirection = (link: string, text: string) => (/[\u0590-\u08ff]/.test(text) ? `\u2066${link}\u2069` : link);

function openAddress(address: string): void {
  Linking.openURL(address).catch((error) => console.warn('A link did not open', error));
}

/** A text whose addresses and numbers can be pressed. */
export function AutoLink(props: AutoLinkProps) {
  const { children, matchers, renderText, textStyle, linkStyle, onLongPress } = props;
  const { enableLinks = false, enableMail = false, enablePhone = false } = props;
  const pieces = useMemo(
    () =>
      findPieces(children, [
        ...(enableMail ? [mailMatcher] : []),
        ...(matchers ?? []),
        ...(enableLinks ? [customAutoLinkUrlMatcher] : []),
        ...(enablePhone ? [frenchPhoneMatcher, IntlPhoneMatcher] : []),
      ]),
    [children, matchers, enableLinks, enableMail, enablePhone],
  );

  function renderMatch({ text, found }: TextPiece<LinkMatcher>): ReactNode {
    if (!found) return renderText ? renderText(text) : text;
    const { by, match, groups } = found;
    const style = by.style ?? [textStyle, linkStyle];
    const address = by.getLinkUrl?.(groups);
    const onPress = by.onPress ? () => by.onPress?.(match) : address && (() => openAddress(address));
    // A link that holds a painted word comes in pieces, each with its own part of the text.
    const label = text === match.matchedText && by.getLinkText ? by.getLinkText(groups) : text;
    if (!onPress) return <Text style={style}>{label}</Text>;
    return (
      <LinkText
        style={style}
        onPress={onPress}
        onLongPress={onLongPress && address ? () => onLongPress(address, match) : undefined}
      >
        {keepDirection(label, children)}
      </LinkText>
    );
  }

  return (
    <Text style={textStyle}>
      {pieces.map((piece) => (
        <Fragment key={piece.start}>{renderMatch(piece)}</Fragment>
      ))}
    </Text>
  );
}
