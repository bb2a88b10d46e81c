/*
 * Offers what can be done with a held-down message: a row of emojis, the actions shown at once,
 * and a group for the folded ones. The outer component settles which version of the message
 * counts, watches the store for its deletion, and hands the same message to the action sheet and
 * to the moderation sheet beside it. Inside the action sheet, the menu hook sorts the actions into
 * shown and folded, and one of the openers it gets leads to the moderation sheet.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { UserMessage } from 'shared/core/domain/message';
import { MessageHelper } from 'shared/core/modules/message';
import { MessageDataSelectors, type MessageDataSlice } from 'shared/core/modules/messageData';
import { selectCurrentUserId } from 'shared/core/modules/user';
import {
  ActionSheet,
  ActionSheetContent,
  ActionSheetGroup,
  ActionSheetItem,
  BOTTOM_SHEET_ANIMATION_DURATION,
  Spacing,
} from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { findCurrentMessage } from '../findCurrentMessage';
import { EmojiPicker } from './emojiPicker';
import type { MessageMenuItem, OpenPhotoEditor } from './items';
import { ModerationActionSheet } from './ModerationActionSheet';
import { MessageTextEditorContext } from './textEditor';
import { useMessageMenu } from './useMessageMenu';
import { useReact } from './useReact';

/** The emojis appear while the sheet comes to rest. */
const EMOJI_DELAY_MS = BOTTOM_SHEET_ANIMATION_DURATION - 100;

type InSheet = {
  roomId: string;
  /** As it was when it was held down. */
  selectedMessage: UserMessage;
  openPhotoEditor: OpenPhotoEditor;
  onClose: () => void;
};

/**
 * The label doubles as the React key, so no two items of the same list may share one. The shown
 * and the folded items are mapped apart and don't clash with each other.
 */
const renderItem = ({ label, icon, style, onPress }: MessageMenuItem) => (
  <ActionSheetItem key={label} label={label} icon={icon} destructive={style === 'destructive'} onClick={onPress} />
);

/**
 * `onClose` is taken out by name, so `openers` holds just the two functions that open something
 * else, and the menu hook gets no way to close the sheet from here.
 */
function MessageActions({
  roomId,
  selectedMessage: message,
  onClose,
  ...openers
}: InSheet & { openModerationSheet: () => void }) {
  const { t } = useTranslation();
  // May be undefined, in which case no emoji is marked as the user's own.
  const userId = useSelector(selectCurrentUserId);
  const react = useReact(roomId, message);
  const { shown, folded } = useMessageMenu({ roomId, message, ...openers });
  return (
    <ActionSheetContent>
      <View style={styles.emojis}>
        <EmojiPicker
          evenlySpaced
          selectedEmoji={userId === undefined ? undefined : message.reactions[userId]?.emoji}
          initialAnimationDelay={EMOJI_DELAY_MS}
          onEmojiPicked={(emoji) => {
            react(emoji);
            onClose();
          }}
        />
      </View>
      {shown.map(renderItem)}
      {folded.length > 0 && <ActionSheetGroup label={t('moreOptions')}>{folded.map(renderItem)}</ActionSheetGroup>}
    </ActionSheetContent>
  );
}

/**
 * The content is rendered through a portal, so a context that it needs from around the sheet has
 * to be listed here.
 */
const MessageSheet = ActionSheet()
  .create<Parameters<typeof MessageActions>[0]>(() => MessageActions)
  .withDefaults({ portalForwardContext: [MessageTextEditorContext] });

/** Everything that can be done with the message that was held down. */
export function MessageActionSheet({ roomId, selectedMessage: held, open, ...props }: InSheet & { open: boolean }) {
  // What has just left can be corrected once its copy is here. What still waits keeps its own rows, under the finger.
  const selectedMessage = useSelector((state: MessageDataSlice) =>
    held.sendingStatus === 'optimistic' ? findCurrentMessage(state, roomId, held) : held,
  );
  // Kept out here and not in the sheet's content, so that the moderation sheet stays open when
  // `open` turns false.
  const [isModerating, openModerationSheet, closeModerationSheet] = useBooleanState();
  // Looked up by id because a held message is a snapshot: its deletion shows only in the store.
  const stored = useSelector(MessageDataSelectors.selectMessageInRoom(roomId, selectedMessage.id));
  // A message that the store doesn't have counts as not deleted, so its sheet stays open.
  const isDeleted = stored !== undefined && stored.type !== 'log' && MessageHelper.isDeleted(stored);
  return (
    <>
      <MessageSheet
        {...props}
        // What its author takes back meanwhile isn't to be copied or forwarded.
        open={open && !isDeleted}
        roomId={roomId}
        selectedMessage={selectedMessage}
        openModerationSheet={openModerationSheet}
      />
      <ModerationActionSheet
        roomId={roomId}
        message={selectedMessage}
        open={isModerating}
        onClose={closeModerationSheet}
      />
    </>
  );
}

const styles = StyleSheet.create({ emojis: { paddingHorizontal: Spacing.S16, paddingBottom: Spacing.S8 } });
