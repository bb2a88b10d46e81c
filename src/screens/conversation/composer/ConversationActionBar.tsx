/*
 * Lays out the bar for writing: leading buttons, the field with its sender, and trailing buttons
 * that show only while the field is empty. One draft of the room feeds both the field and that
 * visibility, so the two can't disagree. The bar measures itself and hands its width down, because
 * the field works out its own width from it. The mentions' portal is rendered below the row,
 * outside its layout.
 */
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { ColorStyle, FadeIn, Spacing } from 'shared/uiKit';
import { keepFocus } from 'shared/uiKit/textInput';
import { composerElements } from './elements';
import { MentionPortalRenderer } from './mentions';
import { TextMessageSender } from './TextMessageSender';
import { useDraft } from './useDraft';

const { leading, trailing } = composerElements;

/** The field for messages with its buttons. */
export function ConversationActionBar({ roomId }: { roomId: string }) {
  const { mentionAwareText, availableMentions } = useDraft(roomId);
  const { width: windowWidth } = useWindowDimensions();
  // The window's width is a first guess, so that the field has a width before the first layout.
  // onLayout then puts in the real one, which is smaller where the bar doesn't fill the window.
  const [width, setWidth] = useState(windowWidth);
  return (
    <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <View style={styles.bar} {...keepFocus}>
        {leading.map((Element, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes
          <Element key={index} roomId={roomId} />
        ))}
        <TextMessageSender
          roomId={roomId}
          mentionAwareText={mentionAwareText}
          availableMentions={availableMentions}
          parentWidth={width}
        />
        {/* Beside the row: the field is already growing while these still fade. */}
        <FadeIn visible={mentionAwareText.getTextLength() === 0} disableInitialAnimation style={styles.trailing}>
          {trailing.map((Element, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes
            <Element key={index} roomId={roomId} />
          ))}
        </FadeIn>
      </View>
      <MentionPortalRenderer />
    </View>
  );
}

/**
 * The trailing buttons are positioned absolutely and take no room in the row. Their offsets repeat
 * the bar's padding, S8 and S16, to line up with it.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: Spacing.S8,
    paddingHorizontal: Spacing.S8,
    paddingVertical: Spacing.S16,
    backgroundColor: ColorStyle.BACKGROUND_LIGHT,
  },
  trailing: {
    position: 'absolute',
    right: Spacing.S8,
    bottom: Spacing.S16,
    flexDirection: 'row',
    gap: Spacing.S8,
  },
});
