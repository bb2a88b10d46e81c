/*
 * Wraps its children in a pressable area and turns a press into an openRoomCarousel action on the
 * store, naming the message by its id alone. A long press goes straight to the parent's callback,
 * and the area dims under the finger.
 */
import { memo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { openRoomCarousel } from 'shared/core/modules/room';
import { Pressable } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';

type MediaOpenerProps = { messageId: string; onLongPress?: () => void; children: ReactNode };

/** A press shows the photo or film as large as the screen, among the room's others. */
export const MediaOpener = memo(function MediaOpener({ messageId, onLongPress, children }: MediaOpenerProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  return (
    <Pressable
      accessibilityLabel={t('openMedia')}
      style={dimmedWhilePressed(undefined)}
      onPress={() => dispatch(openRoomCarousel({ type: 'room', messageId }))}
      onLongPress={onLongPress}
    >
      {children}
    </Pressable>
  );
});
