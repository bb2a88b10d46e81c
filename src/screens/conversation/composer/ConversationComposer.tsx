import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import type { InputPartition } from 'shared/core/domain/message';
import { selectors } from 'shared/core/modules/message';
import { selectCurrentUserId } from 'shared/core/modules/user';
import { Spacing } from 'shared/uiKit';
import { MessageTextEditor, useEditedMessage } from '../messageMenu/textEditor';
import { ConversationActionBar } from './ConversationActionBar';
import { composerElements } from './elements';
import { SelectingReplyPreview } from './SelectingReplyPreview';
import { useSharedInput } from './useDraft';
import { useKeptAnswered } from './useKeptAnswered';

const { SelectionFooter } = composerElements;

type ConversationComposerProps = {
  roomId: string;
  /** Comes into the field, as when a text is shared from another app. */
  defaultInput?: readonly InputPartition[];
};

/** The bar for writing, or the one for what is done with the messages that are chosen. */
export function ConversationActionBars({ roomId, defaultInput }: ConversationComposerProps) {
  const userId = useSelector(selectCurrentUserId);
  const selectionCount = useSelector(selectors.selectMessageSelectionCount(roomId, 'conversation'));
  const editedMessage = useEditedMessage();
  useSharedInput(roomId, defaultInput);
  if (selectionCount > 0) return <SelectionFooter roomId={roomId} selectionCount={selectionCount} />;
  if (editedMessage) return <MessageTextEditor key={editedMessage.id} roomId={roomId} message={editedMessage} />;
  // What is written belongs to its writer and to the room, also when the screen goes on to another one.
  return <ConversationActionBar key={`${userId} ${roomId}`} roomId={roomId} />;
}

/** Where messages are written, below those of the room. */
export function ConversationComposer(props: ConversationComposerProps) {
  useKeptAnswered(props.roomId);
  return (
    <>
      {!useEditedMessage() && <SelectingReplyPreview roomId={props.roomId} style={styles.reply} />}
      <ConversationActionBars {...props} />
    </>
  );
}

const styles = StyleSheet.create({ reply: { margin: Spacing.S8, marginBottom: 0 } });
