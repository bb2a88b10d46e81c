/*
 * Draws the reaction pills below a message and, after a long press, the sheet that tells who
 * reacted. The message's reactions, keyed by user id, are grouped by emoji, and the pills and the
 * sheet both read that one result. A press on a pill goes the other way, as a dispatched action
 * with the room, the message and the emoji.
 */
import { useCallback, useMemo } from 'react';
import { StyleSheet } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { UserMessage } from 'shared/core/domain/message';
import { actions } from 'shared/core/modules/message';
import { selectCurrentUserId, selectNameUser } from 'shared/core/modules/user';
import { describeReactions } from './describeReactions';
import { ReactionPills } from './ReactionPills';
import { ReactionsDetailsSheet } from './ReactionsDetailsSheet';

type ReactionsProps = { roomId: string; message: UserMessage };

/**
 * Stands apart from the container so that a message without reactions runs none of these
 * selectors, nor the sheet's hook.
 */
function Reactions({ roomId, message }: ReactionsProps) {
  const { id: messageId, isReply, reactions } = message;
  const dispatch = useDispatch();
  const nameUser = useSelector(selectNameUser);
  const userId = useSelector(selectCurrentUserId);
  const descriptions = useMemo(() => describeReactions(reactions, nameUser), [reactions, nameUser]);
  const react = useCallback(
    (emoji: string) => dispatch(actions.reactToMessage({ roomId, messageId, emoji })),
    [dispatch, roomId, messageId],
  );
  const { open, element } = ReactionsDetailsSheet.use({ reactions: descriptions });
  return (
    <>
      <ReactionPills
        style={isReply ? styles.ofOthers : styles.own}
        reactions={descriptions}
        userReaction={reactions[userId ?? '']?.emoji}
        onReactionPress={react}
        onLongPress={open}
        isReply={isReply}
      />
      {element}
    </>
  );
}

/** The reactions to a message, over the edge of its bubble. Most messages have none. */
export const ReactionsContainer = ({ roomId, message }: ReactionsProps) =>
  Object.keys(message.reactions).length > 0 ? <Reactions roomId={roomId} message={message} /> : null;

/**
 * The negative margin pulls the pills 10 up over the bubble, and the zIndex keeps them drawn above
 * it.
 */
const overBubble = { marginTop: -10, zIndex: 1 } as const;
const styles = StyleSheet.create({
  ofOthers: { ...overBubble, marginLeft: 4 },
  own: { ...overBubble, marginRight: 4 },
});
