/** Where emojis are picked. Each place has its own favourites. */
export type EmojiSpace = 'message_reaction' | 'room_emoji';

export type EmojiState = {
  /** Most recent first. */
  recent: Readonly<Record<EmojiSpace, readonly string[]>>;
};

/** The part of the store's state that this domain's selectors read. */
export type EmojiSlice = { emoji: EmojiState };
