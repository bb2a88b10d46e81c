/*
 * Lays out the messages of a room together with the action sheet, the gallery promotion and the
 * photo editor. A long press in the list comes back through `openMessageActionSheet`, which
 * remembers the message and opens the sheet for it. Fast scrolling comes back through
 * `onFastScrollDetected` and brings up the promotion. The selection lives in the store, and
 * selection mode is simply a selection that isn't empty.
 */
import { useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { usePhotoEditor } from 'shared/components/photoEditor';
import type { UserMessage } from 'shared/core/domain/message';
import { selectors } from 'shared/core/modules/message';
import { HapticService } from 'shared/core/modules/notifications';
import { trackEvent } from 'shared/core/runtime/analytics';
import { PortalHost } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { conversationElements } from '../elements';
import { AboveMessages } from '../message/AboveMessages';
import { HeardMessage } from '../message/audio/HeardMessage';
import { MessageList } from './MessageList';

const { MessageActionSheet, PromotePhotoGallery } = conversationElements;

/**
 * Keeps the message apart from the open state: closing leaves the message in place, so the sheet
 * stays mounted and is told to close through `open`.
 */
function useMessageActions() {
  const [selectedMessage, selectMessage] = useState<UserMessage>();
  const [isOpen, open, close] = useBooleanState();
  const openMessageActionSheet = useCallback(
    async (message: UserMessage) => {
      // The sheet waits for the feedback to finish. A rejected promise is logged here, so that a
      // failed vibration doesn't keep the sheet from opening.
      await HapticService.renderFeedback('info-light').catch(console.error);
      selectMessage(message);
      open();
    },
    [open],
  );
  return { selectedMessage, isOpen, close, openMessageActionSheet };
}

/** The messages of a room, with what belongs to them alone. */
export function ConversationMessageArea({ roomId }: { roomId: string }) {
  const { selection } = useSelector(selectors.selectMessageSelection(roomId, 'conversation'));
  const { selectedMessage, isOpen, close, openMessageActionSheet } = useMessageActions();
  const { edit: openPhotoEditor, element: photoEditor } = usePhotoEditor();
  const [isGalleryPromoted, promoteGallery] = useBooleanState();
  // A flag of its own rather than a reset of the one above: further fast scrolling sets that one
  // again, but a promotion once closed stays hidden for as long as this component is mounted.
  const [isPromotionClosed, closePromotion] = useBooleanState();
  const onFastScrollDetected = useCallback(() => {
    trackEvent({ eventName: 'Show Open Gallery Card From Chat', room_id: roomId });
    promoteGallery();
  }, [roomId, promoteGallery]);
  return (
    <>
      <View style={styles.area}>
        <AboveMessages>
          <HeardMessage roomId={roomId}>
            <MessageList
              roomId={roomId}
              selection={selection}
              enableSelection={Object.keys(selection).length > 0}
              openMessageActionSheet={openMessageActionSheet}
              onFastScrollDetected={onFastScrollDetected}
            />
          </HeardMessage>
        </AboveMessages>
        <PromotePhotoGallery
          roomId={roomId}
          isVisible={isGalleryPromoted && !isPromotionClosed}
          onClose={closePromotion}
        />
        <PortalHost hostname="AUDIO_RECORD_COUNTER" />
      </View>
      {selectedMessage && (
        <MessageActionSheet
          roomId={roomId}
          open={isOpen}
          onClose={close}
          selectedMessage={selectedMessage}
          openPhotoEditor={openPhotoEditor}
        />
      )}
      {photoEditor}
    </>
  );
}

const styles = StyleSheet.create({ area: { flex: 1 } });
