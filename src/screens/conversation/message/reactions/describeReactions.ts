import type { Reaction } from 'shared/core/domain/message';

/** Everybody who chose the same emoji. */
export type ReactionDescription = {
  /** In the order in which they were met. */
  names: readonly string[];
  count: number;
  /** The earliest of them, in milliseconds. */
  firstReactedAt: number;
};
export type ReactionDescriptions = Readonly<Record<string, ReactionDescription>>;
export type DescribedEmoji = readonly [emoji: string, description: ReactionDescription];

export function describeReactions(
  reactions: Readonly<Record<string, Reaction>>,
  nameUser: (userId: string) => string,
): ReactionDescriptions {
  const descriptions: Record<string, ReactionDescription> = {};
  for (const [userId, { emoji, reactedAt }] of Object.entries(reactions)) {
    const at = reactedAt.getTime();
    const { names, count, firstReactedAt } = descriptions[emoji] ?? { names: [], count: 0, firstReactedAt: at };
    descriptions[emoji] = {
      names: [...names, nameUser(userId)],
      count: count + 1,
      firstReactedAt: Math.min(firstReactedAt, at),
    };
  }
  return descriptions;
}

/** The first reaction stands nearest to the corner of the bubble: at the start, or on the user's own messages at the end. */
export const orderReactions = (reactions: ReactionDescriptions, isReply: boolean): DescribedEmoji[] =>
  Object.entries(reactions).sort(
    ([emoji, first], [otherEmoji, other]) =>
      (first.firstReactedAt - other.firstReactedAt) * (isReply ? 1 : -1) ||
      Number(emoji > otherEmoji) - Number(emoji < otherEmoji),
  );

export const orderReactionDescriptionsEntriesByCount = ([, first]: DescribedEmoji, [, other]: DescribedEmoji): number =>
  other.count - first.count;
