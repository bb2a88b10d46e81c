/*
 * Wraps the avatar of a room in a press area that opens the emoji sheet. A chosen emoji goes to
 * setEmoji and is not kept here, so the picture changes once the caller passes a new emoji.
 */
import { type ComponentProps, type Ref, useImperativeHandle } from 'react';
import { useTranslation } from 'react-i18next';
import { EmojiSelectorSheet } from 'shared/components/emoji';
import type { EmojiSpace } from 'shared/core/modules/emoji';
import { Pressable } from 'shared/uiKit';
import { RoomAvatar } from './RoomAvatar';

export type AvatarEmojiPickerHandle = { openEmojiSelector(): void };

/**
 * The two picked props go to RoomAvatar untouched through the rest spread, while its size is fixed
 * to 'large'.
 */
type AvatarEmojiPickerProps = Pick<ComponentProps<typeof RoomAvatar>, 'emoji' | 'roomCardType'> & {
  setEmoji: (emoji: string) => void;
  isPrivate: boolean;
  recentEmojiSpace: EmojiSpace;
  /** For what else may open the emojis. */
  ref?: Ref<AvatarEmojiPickerHandle>;
};

/** The picture of a room, which offers others when it is pressed. */
export function AvatarEmojiPicker({ setEmoji, isPrivate, recentEmojiSpace, ref, ...avatar }: AvatarEmojiPickerProps) {
  const { t } = useTranslation();
  const { open } = EmojiSelectorSheet.useOrphan({ recentEmojiSpace, onEmojiSelected: setEmoji });
  // No dependency list is given, so the handle is renewed on each render and calls the current
  // open, the same one a press uses.
  useImperativeHandle(ref, () => ({ openEmojiSelector: () => open() }));
  return (
    <Pressable
      accessibilityLabel={t('editRoomEmoji')}
      style={({ pressed }) => pressed && { opacity: 0.75, transform: [{ scale: 0.95 }] }}
      onPress={open}
    >
      <RoomAvatar {...avatar} size="large" withPrivateIndicator={isPrivate} />
    </Pressable>
  );
}
