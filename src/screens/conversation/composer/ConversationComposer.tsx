import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { selectors } from 'shared/core/modules/message';
import { Spacing } from 'shared/uiKit';
import { ConversationActionBar, type ConversationActionBarProps } from './ConversationActionBar';
import { composerElements } from './elements';
import { SelectingReplyPreview } from './SelectingReplyPreview';

const { SelectionFooter } = composerElements;

/** The bar for writing, or the one for what is done with the messages that are chosen. */
export function ConversationActionBars(props: ConversationActionBarProps) {
  const { roomId } = props;
  const selectedCount = useSelector(selectors.selectMessageSelectionCount(roomId, 'conversation'));
  if (SelectionFooter && selectedCount > 0) return <SelectionFooter roomId={roomId} selectedCount={selectedCount} />;
  // What is written belongs to the room, also when the screen goes on to another one.
  return <ConversationActionBar key={roomId} {...props} />;
}

/** Where messages are written, below those of the room. */
export const ConversationComposer = (props: ConversationActionBarProps) => (
  <>
    <SelectingReplyPreview roomId={props.roomId} style={styles.reply} />
    <ConversationActionBars {...props} />
  </>
);

const styles = StyleSheet.create({ reply: { margin: Spacing.S8, marginBottom: 0 } });
