/*
 * Draws one entry of the conversation. A log goes to its own component; a user's message gets its
 * sender, a body that suits it, reactions and a footer, all within the box that can pulse. While
 * messages are being chosen, the same content sits in a row with a checkbox, and a tap on that row
 * dispatches the choice. The parts fetch what they need from the store by themselves: the records
 * that hold the message, the message it answers and the kind of selection under way.
 */
import { memo, type ReactNode, useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { canMessageBeSelected, messageStyles } from 'shared/components/message';
import type { UserMessage } from 'shared/core/domain/message';
import { selectIsInternetReachable } from 'shared/core/modules/app';
import { actions, type DisplayedMessage, MessageHelper, selectors } from 'shared/core/modules/message';
import { MessageDataSelectors } from 'shared/core/modules/messageData';
import { useModularFoldersAtHand } from 'shared/core/modules/modularFolder';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { Icon, Pressable, Text } from 'shared/uiKit';
import { ownTouches } from 'shared/uiKit/phone/ownTouches';
import { navigationService } from 'src/navigation';
import { MessageAttentionSeeker } from './AttentionSeeker';
import { getMessageBody } from './bodies';
import { useIsInConversationPreview } from './ConversationContext';
import { MessageFooter } from './footer/MessageFooter';
import { MessageLog } from './log/MessageLog';
import { MessageDeleted } from './MessageDeleted';
import { ReplyModuleIcon } from './ReplyModuleIcon';
import { ReactionsContainer } from './reactions/ReactionsContainer';
import { MessageSender } from './sender/MessageSender';

type UserMessageProps = {
  roomId: string;
  message: UserMessage;
  /** The message that is being answered, if it's this one. */
  messageRepliedId?: string;
  /**
   * The width of the list, from which the bodies work out how wide they may get.
   */
  sizerWidth: number;
  onLongPress: (message: UserMessage) => void;
};

export type MessageProps = Omit<UserMessageProps, 'message'> & {
  message: DisplayedMessage;
  /** Messages are being chosen: a tap chooses this one, and nothing in it reacts. */
  enableSelect: boolean;
  selected: boolean;
};

/** One for each record that holds the message, leading there. */
function RecordIcons({ roomId, message }: Pick<UserMessageProps, 'roomId' | 'message'>) {
  const { t } = useTranslation();
  const modules = useSelector(selectors.selectMessageModules(message));
  // Modules without an id drop out here: the ids 'a', undefined and 'b' become ['a', 'b']. They
  // still get an icon below, but one that can't be pressed.
  const recordIds = modules.flatMap(({ moduleId }) => moduleId ?? []);
  useModularFoldersAtHand(roomId, recordIds);
  // The schema is the key, so no two modules in this list may share one.
  return modules.map(({ schemaId, moduleId, icon }) => (
    <Pressable
      key={schemaId}
      accessibilityLabel={t('openFolder')}
      hitSlop={8}
      disabled={!moduleId}
      onPress={() => navigationService.navigate('ModularFolderDetails', { roomId, schemaId, folderId: moduleId })}
    >
      <ReplyModuleIcon type="right" isReply={message.isReply} iconName={icon ?? ''} />
    </Pressable>
  ));
}

/** The message that this one answers. Where it didn't come along, the network may have been gone. */
function useAnswer(roomId: string, messageId: string | undefined) {
  const dispatch = useDispatch();
  const answer = useSelector(MessageDataSelectors.selectMessageInRoom(roomId, messageId));
  // Turns false when the connection goes and true when it's back, and that change makes the effect
  // below ask again for an answer that is still absent.
  const isWanted = useSelector(selectIsInternetReachable) && answer === undefined;
  useEffect(() => {
    // A message that answers nothing also has no answer in the store and so counts as wanted. The
    // check of the id keeps it from asking.
    if (isWanted && messageId) dispatch(actions.fetchUnknownMessages({ roomId, messageIds: [messageId] }));
  }, [dispatch, isWanted, roomId, messageId]);
  return answer;
}

function MessageBody({ roomId, message, sizerWidth, onLongPress }: Omit<UserMessageProps, 'messageRepliedId'>) {
  // Has to stay above the return for deleted messages: React needs the same hooks in the same
  // order on each draw, and a message can be deleted while it's on screen.
  const answer = useAnswer(roomId, message.answerTo);
  if (MessageHelper.isDeleted(message)) return <MessageDeleted message={message} />;
  // If this gives another component than on the last draw, React mounts the body anew and its
  // state is lost. The answer is handed on to it only if it's a user's message; otherwise the body
  // is told of none.
  const Body = getMessageBody(message);
  return (
    <Body
      roomId={roomId}
      message={message}
      answer={answer && MessageHelper.isUserMessage(answer) ? answer : undefined}
      sizerWidth={sizerWidth}
      onLongPress={onLongPress}
    />
  );
}

/** The body with its icons, which stand towards the middle of the screen. */
const MenuMessageContainer = ({ isReply, children }: { isReply: boolean; children: ReactNode }) => (
  <View style={[styles.bodyRow, isReply && styles.bodyRowOfOthers]} {...ownTouches}>
    {children}
  </View>
);

/**
 * The id of the message being answered is taken out here, as the body has no use for it. The other
 * props go on to the body unchanged.
 */
function UserMessageContent({ messageRepliedId, ...props }: UserMessageProps) {
  const { roomId, message } = props;
  // True for messages of other people. It decides the side, the order within the row and whether a
  // sender is shown.
  const { isReply } = message;
  const { t } = useTranslation();
  const poolId = useSelector(selectCurrentPoolId);
  const isInPreview = useIsInConversationPreview();
  // False unless this is the message being answered, and React draws nothing for false. With other
  // people's messages the mark stands in the row of the body; with one's own it comes last, after
  // the footer.
  const replyMark = messageRepliedId === message.id && (
    <ReplyModuleIcon type="reply" isReply={isReply} iconName="corner-down-left" />
  );
  return (
    <MessageAttentionSeeker messageId={message.id}>
      <View
        style={[
          messageStyles.messageContentContainer,
          isReply ? messageStyles.messageBodyReply : messageStyles.messageBodyDefault,
        ]}
      >
        {isReply ? <MessageSender poolId={poolId} message={message} /> : <Text style={styles.aloud}>{t('you')}</Text>}
        <MenuMessageContainer isReply={isReply}>
          {!isInPreview && message.modularObjects && <RecordIcons roomId={roomId} message={message} />}
          <MessageBody {...props} />
          {isReply && replyMark}
        </MenuMessageContainer>
        <ReactionsContainer roomId={roomId} message={message} />
        <MessageFooter roomId={roomId} message={message} />
        {!isReply && replyMark}
      </View>
    </MessageAttentionSeeker>
  );
}

function SelectionContainer({ roomId, message, selected, children }: MessageProps & { children: ReactNode }) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  // Which kind of selection is under way decides what can be chosen, and the same value goes back
  // with the action.
  const selectionType = useSelector(selectors.selectMessageSelectionType(roomId, 'conversation'));
  // Logs are ruled out before the shared check, which is asked about the remaining messages. A row
  // that can't be chosen keeps its checkbox, but unseen, and doesn't react.
  const isSelectable = message.type !== 'log' && canMessageBeSelected(message, selectionType);
  // Sends the state that is wanted, not a mere flip: a row with selected false sends selectState
  // true, for its own id alone.
  const toggle = () =>
    dispatch(
      actions.toggleSelectMessages({
        roomId,
        selectionType,
        selectionSource: 'conversation',
        messageIds: [message.id],
        selectState: !selected,
      }),
    );
  // The order of the children matters. The empty view comes last and so lies over the content;
  // being inside this Pressable, it leaves the tap to the row.
  return (
    <Pressable
      accessibilityLabel={t(selected ? 'unselect' : 'select')}
      disabled={!isSelectable}
      style={[styles.selectionRow, selected && messageStyles.selected]}
      onPress={toggle}
    >
      <View style={[messageStyles.selectButtonContainer, !isSelectable && styles.invisible]}>
        <Icon
          name={selected ? 'checkbox-on-fill' : 'checkbox-off'}
          size="LARGE"
          color={selected ? 'ACTION_CTA' : 'FONT_LOW_EMPHASIS'}
        />
      </View>
      <View style={styles.selectionContent}>{children}</View>
      {/* In a browser, what lies further down could take its touches back: a photo would open. */}
      <View style={StyleSheet.absoluteFill} />
    </Pressable>
  );
}

/**
 * With memo, a row whose props are all the same isn't drawn again by its parent, so callers should
 * keep onLongPress stable. Changes in the store still get through, by way of the selectors inside.
 */
export const Message = memo(function Message(props: MessageProps) {
  const { message, enableSelect, selected: _, ...rest } = props;
  const content =
    message.type === 'log' ? <MessageLog message={message} /> : <UserMessageContent {...rest} message={message} />;
  // Starting or ending the choice changes the outermost component, so React mounts the content
  // anew and state held within it starts over.
  return enableSelect ? <SelectionContainer {...props}>{content}</SelectionContainer> : content;
});

const styles = StyleSheet.create({
  // The eye knows one's own messages by their side. A screen reader says whose they are.
  aloud: { position: 'absolute', width: 1, height: 1, overflow: 'hidden', color: 'transparent' },
  bodyRow: { width: '100%', flexDirection: 'row', justifyContent: 'flex-end', alignItems: 'center' },
  bodyRowOfOthers: { flexDirection: 'row-reverse' },
  selectionRow: { flexDirection: 'row', alignItems: 'center' },
  // Its place is kept, so that all messages stay in line.
  invisible: { opacity: 0 },
  selectionContent: { flex: 1, pointerEvents: 'none' },
});
