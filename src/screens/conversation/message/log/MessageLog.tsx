import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { messageStyles, useMessageDate } from 'shared/components/message';
import type { DisplayedMessage } from 'shared/core/modules/message';
import { selectOnePool } from 'shared/core/modules/pool';
import { selectUsername } from 'shared/core/modules/user';
import { Spacing, Text, Trans } from 'shared/uiKit';

type LogEvent = Extract<DisplayedMessage, { type: 'log' }>['event'];

const textKeys = {
  folderCompleted: 'logFolderChecked',
  folderUnchecked: 'logFolderUnchecked',
  folderCreated: 'logFolderCreated',
  group: 'logFolderCreatedGrouped',
  internalMemberJoinedPool: 'logInternalMemberJoinedPool',
} as const;

/** What the text of a group says is the same for all that it holds. */
const getContent = (event: LogEvent) =>
  event.type === 'group' ? { ...event.messages[0]?.event, count: event.messages.length } : event;

type LogTextProps = { senderId: string; event: Exclude<LogEvent, { type: 'workflowMessage' }> };

function LogText({ senderId, event }: LogTextProps) {
  const isArrival = event.type === 'internalMemberJoinedPool';
  const username = useSelector(selectUsername(isArrival ? event.userId : senderId));
  const name = useSelector(selectOnePool(isArrival ? event.poolId : undefined))?.name ?? '';
  return (
    <Text size="MEDIUM" style={styles.text}>
      <Trans
        i18nKey={textKeys[event.type]}
        values={{ ...getContent(event), username, name }}
        components={{ user: <Text weight="medium" />, bold: <Text weight="bold" /> }}
      />
    </Text>
  );
}

/** Something that happened around the room. */
export function MessageLog({ message }: { message: Extract<DisplayedMessage, { type: 'log' }> }) {
  const { event, senderId, createdAt } = message;
  const date = useMessageDate(createdAt);
  return (
    <View
      style={[messageStyles.messageContentContainer, styles.log]}
      nativeID="ide2e-log-message"
      testID="ide2e-log-message"
    >
      {event.type === 'workflowMessage' ? (
        <Text size="MEDIUM" style={styles.text}>
          {event.text}
        </Text>
      ) : (
        <LogText senderId={senderId} event={event} />
      )}
      <Text style={messageStyles.date}>{date}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  log: { alignItems: 'center', paddingHorizontal: Spacing.S24 },
  text: { textAlign: 'center' },
});
