import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable } from 'react-native';
import type { UserMessage } from 'shared/core/domain/message';
import { type DisplayedMessage, MessageHelper } from 'shared/core/modules/message';
import { endLongPress } from 'shared/uiKit/phone/endLongPress';
import { Message } from './Message';

const LONG_PRESS_MS = 250;
const ignore = () => {};

type RenderMessageProps = {
  roomId: string;
  message: DisplayedMessage;
  /** The message that is being answered, if it's this one. */
  messageRepliedId?: string;
  enableSelection: boolean;
  selected: boolean;
  openMessageActionSheet?: (message: UserMessage) => void;
  /** That of the list. */
  width: number;
};

/** A row of the conversation. It's drawn again only when something of its own has changed. */
export const RenderMessage = memo(function RenderMessage({
  roomId,
  message,
  messageRepliedId,
  enableSelection,
  selected,
  openMessageActionSheet,
  width,
}: RenderMessageProps) {
  const { t } = useTranslation();
  const hasActions = !enableSelection && message.type !== 'log' && !MessageHelper.isDeleted(message);
  const openActions = () => {
    endLongPress();
    if (message.type !== 'log') openMessageActionSheet?.(message);
  };
  return (
    // What can be pressed inside it would go silent if this had a role of its own, or were disabled.
    <Pressable
      // Without a label, what is in it is read out.
      accessibilityLabel={enableSelection ? t('selectMessage') : undefined}
      accessibilityHint={hasActions && openMessageActionSheet ? t('options') : undefined}
      delayLongPress={LONG_PRESS_MS}
      onLongPress={hasActions ? openActions : undefined}
    >
      <Message
        roomId={roomId}
        message={message}
        messageRepliedId={messageRepliedId}
        enableSelect={enableSelection}
        selected={selected}
        sizerWidth={width}
        onLongPress={openMessageActionSheet ?? ignore}
      />
    </Pressable>
  );
});
