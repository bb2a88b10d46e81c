/*
 * Draws the suggestions through a portal, so they appear in the host of that name and not where
 * the component is rendered. The parent passes the mentions and the focus of its field; a tap on a
 * row hands the mention back through onClickMention, and inserting it is left to the parent.
 * Nothing is stored here, so the list comes and goes with the props alone.
 */
import { useTranslation } from 'react-i18next';
import { FlatList, StyleSheet, View } from 'react-native';
import type { AvailableMention, MentionAwareText } from 'shared/core/domain/inputPartition';
import { Color, ColorStyle, Portal, Pressable, Radius, Spacing, Text } from 'shared/uiKit';
import { keepFocus } from 'shared/uiKit/textInput';
import { MENTION_PORTAL_RENDERER_HOSTNAME } from './MentionPortalRenderer';

/**
 * An upper bound only: the paper doesn't grow but may shrink, so a few names give a low paper at
 * the bottom of the area, and an area 200 high holds the paper to 200, with the rest of the names
 * reached by scrolling.
 */
const MAX_MENTION_PAPER_HEIGHT = 300;

type MentionItemProps = { name: string; isBold?: boolean; onPress: () => void };

const MentionItem = ({ name, isBold = false, onPress }: MentionItemProps) => (
  <Pressable
    accessibilityLabel={name}
    onPress={onPress}
    style={({ pressed }) => [styles.item, pressed && styles.pressedItem]}
  >
    <Text weight={isBold ? 'bold' : 'regular'} style={styles.name}>
      {name}
    </Text>
  </Pressable>
);

type MentionPaperProps = Pick<MentionAwareText, 'getUsernameFromUserId'> & {
  mentions?: readonly AvailableMention[];
  onClickMention: (mention: AvailableMention) => void;
  inputFocused: boolean;
};

/** The people who can be mentioned, right above the composer. */
export function MentionPaper({ getUsernameFromUserId, mentions, onClickMention, inputFocused }: MentionPaperProps) {
  const { t } = useTranslation();
  // Undefined mentions mean that no mention is being typed, an empty list that nobody matches.
  // Both, like a lost focus, remove the whole portal content instead of leaving an empty bordered
  // paper.
  if (!inputFocused || !mentions?.length) return null;
  return (
    <Portal portalHostname={MENTION_PORTAL_RENDERER_HOSTNAME}>
      <View style={styles.area} {...keepFocus}>
        <FlatList
          data={mentions}
          keyExtractor={(mention, index) => `${index}-${mention.type === 'user' ? mention.id : mention.type}`}
          renderItem={({ item }) => (
            <MentionItem
              name={item.type === 'user' ? getUsernameFromUserId(item.id) : t('mentions.atEveryone')}
              isBold={item.type === 'everyone'}
              onPress={() => onClickMention(item)}
            />
          )}
          // The first tap is to choose, and not to close the keyboard.
          keyboardShouldPersistTaps="always"
          style={styles.paper}
        />
      </View>
    </Portal>
  );
}

const styles = StyleSheet.create({
  area: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: Spacing.S8,
    right: Spacing.S8,
    justifyContent: 'flex-end',
    pointerEvents: 'box-none',
  },
  paper: {
    flexGrow: 0,
    flexShrink: 1,
    maxHeight: MAX_MENTION_PAPER_HEIGHT,
    borderWidth: 1,
    borderColor: Color.GREY_FRENCH,
    borderRadius: Radius.MEDIUM,
    backgroundColor: ColorStyle.BACKGROUND_LIGHT,
    boxShadow: '0 -4px 4.65px rgba(0, 0, 0, 0.15)',
  },
  item: { margin: Spacing.S4, padding: Spacing.S12, borderRadius: Radius.SMALL },
  // Whatever the language of the name.
  name: { textAlign: 'left' },
  pressedItem: { backgroundColor: Color.BLUE_LAVENDER },
});
