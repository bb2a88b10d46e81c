import { EmojiSelectorSheet } from 'shared/components/emoji';
import { BaseEmojis, type BaseEmojisProps } from './BaseEmojis';

/** Says which emoji was picked: one of a few that are at hand, or any other. */
export function EmojiPicker(props: Omit<BaseEmojisProps, 'onPressAll'>) {
  const { onEmojiPicked } = props;
  const { open } = EmojiSelectorSheet.useOrphan({
    recentEmojiSpace: 'message_reaction',
    onEmojiSelected: onEmojiPicked,
  });
  return <BaseEmojis {...props} onPressAll={open} />;
}
