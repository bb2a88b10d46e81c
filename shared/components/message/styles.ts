/*
 * Holds the fixed styles of messages and works out those that depend on who wrote a message, what
 * is in it and how wide the list is. `useMessageStyles` fills in the defaults and keeps the result
 * until one of its inputs changes, while `buildMessageStyles` puts it together from the style
 * sheet and the width rule.
 */
import { useMemo } from 'react';
import { StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import { isNative } from 'shared/core/runtime/isNative';
import { Color, ColorStyle, FontSize, Spacing } from 'shared/uiKit';

/** The part of the list's width that a message may take. */
export const getMaxRatioOfMessage = (isPhone: boolean): number => (isPhone ? 0.8 : 0.5);
/**
 * A list 400 wide leaves 320 for a message on a phone and 200 elsewhere.
 */
export const getMaxWidthOfMessage = (isPhone: boolean, sizerWidth: number): number =>
  getMaxRatioOfMessage(isPhone) * sizerWidth;

/**
 * For the upper corner on the side where the bubble stands: right for the user's own, left for a
 * reply. The other three keep the radius of 17.
 */
const SHARP_CORNER = 2;

/** The user's own messages stand on the right; "Reply" names those of everybody else, on the left. */
export const styles = StyleSheet.create({
  messageContentContainer: { paddingHorizontal: Spacing.S16, marginTop: 8, marginBottom: 6 },
  messageBodyDefault: { alignItems: 'flex-end' },
  messageBodyReply: { alignItems: 'flex-start' },
  messageBox: { flexShrink: 1 },
  message: { borderRadius: 17, overflow: 'hidden', borderColor: Color.TRANSPARENT, maxWidth: '100%' },
  messageDefault: { borderTopRightRadius: SHARP_CORNER, backgroundColor: Color.BLUE_SAVOY },
  messageReply: { borderTopLeftRadius: SHARP_CORNER, backgroundColor: ColorStyle.BACKGROUND_STANDARD },
  text: { padding: Spacing.S12 },
  textDefault: { color: Color.WHITE, fontFamily: 'Apercu' },
  textReply: { color: ColorStyle.FONT_HIGH_EMPHASIS },
  modifiedDefault: { color: Color.BLUE_LAVENDER },
  modifiedReply: { color: ColorStyle.FONT_MEDIUM_EMPHASIS },
  selected: { backgroundColor: ColorStyle.ACTION_SELECTED },
  selectButtonContainer: { paddingHorizontal: Spacing.S8, alignItems: 'center', justifyContent: 'center' },
  receiptWrap: { flexDirection: 'row-reverse', alignItems: 'flex-end', gap: Spacing.S4, marginTop: 4 },
  receiptText: { color: ColorStyle.FONT_HIGH_EMPHASIS, fontSize: FontSize.SMALL, flexShrink: 1 },
  date: { color: ColorStyle.FONT_MEDIUM_EMPHASIS, fontSize: FontSize.SMALL, marginTop: 4 },
  footerSelf: { alignItems: 'flex-end' },
  footerReply: { alignItems: 'flex-start' },
});

/**
 * Settled once, when the module loads. The line height is 10 more, so 60 or 74.
 */
const EMOJI_SIZE = isNative() ? 50 : 64;

type MessageLook = {
  /** Written by somebody else than the user. */
  isReply: boolean;
  /**
   * Gives the bubble a minimum width.
   */
  hasReactions?: boolean;
  /**
   * Wins over `isFontSizeLargeBody`, as its size is applied later.
   */
  isOnlyEmojis?: boolean;
  isFontSizeLargeBody?: boolean;
  /** The width of the list. Without it the bubble only keeps to its side. */
  sizerWidth?: number;
};

/**
 * The result mixes style objects with plain colour strings, the latter read from the flattened
 * styles. `place` has to stay last in `messageStyle`: its `maxWidth` replaces the 100% of
 * `styles.message`. Being native stands for being a phone here, so a width of 400 gives a limit of
 * 320 in the app.
 */
function buildMessageStyles({ isReply, hasReactions, isOnlyEmojis, isFontSizeLargeBody, sizerWidth }: MessageLook) {
  const bubble = isReply ? styles.messageReply : styles.messageDefault;
  const place: ViewStyle =
    sizerWidth === undefined
      ? { alignSelf: isReply ? 'flex-start' : 'flex-end' }
      : { maxWidth: getMaxWidthOfMessage(isNative(), sizerWidth) };
  // The order matters, since later entries win: first the usual size, then colour and font of the
  // side, then the emoji size. Without emojis the last spread adds nothing.
  const textStyle: TextStyle = {
    fontSize: isFontSizeLargeBody ? FontSize.BODY : FontSize.MEDIUM,
    ...StyleSheet.flatten(isReply ? styles.textReply : styles.textDefault),
    ...(isOnlyEmojis && { fontSize: EMOJI_SIZE, lineHeight: EMOJI_SIZE + 10 }),
  };
  // The header takes colour and font from the text but goes back to the medium size, whatever size
  // the text has.
  return {
    // Wide enough for the reactions that lie over its edge.
    messageStyle: [styles.message, bubble, hasReactions && { minWidth: 50 }, place],
    messageBackgroundColor: String(StyleSheet.flatten(bubble).backgroundColor),
    textContainerStyle: styles.text,
    textStyle,
    headerStyle: { ...textStyle, fontSize: FontSize.MEDIUM },
    textColor: String(textStyle.color),
    modifiedStyle: isReply ? styles.modifiedReply : styles.modifiedDefault,
  };
}

/** How a bubble and the text in it look. */
export const useMessageStyles = ({
  isReply,
  hasReactions = false,
  isOnlyEmojis = false,
  isFontSizeLargeBody = false,
  sizerWidth,
}: MessageLook) =>
  useMemo(
    () => buildMessageStyles({ isReply, hasReactions, isOnlyEmojis, isFontSizeLargeBody, sizerWidth }),
    [isReply, hasReactions, isOnlyEmojis, isFontSizeLargeBody, sizerWidth],
  );
