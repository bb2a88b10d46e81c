/*
 * Draws news in the conversation that isn't a user's message, with its date below. The type of the
 * event picks one of four forms: a group of records, a person's arrival, a workflow's text, or a
 * single record. Names, colours and pools come from the store. A press on a card leads to a record
 * or a list through the navigation service, or dispatches an alert when what it led to has been
 * deleted.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { messageStyles, useMessageDate } from 'shared/components/message';
import { showInfo } from 'shared/core/modules/alert';
import { type DisplayedMessage, getRecordIds } from 'shared/core/modules/message';
import { useModularFoldersAtHand } from 'shared/core/modules/modularFolder';
import { selectOnePool } from 'shared/core/modules/pool';
import { selectUser, selectUsername } from 'shared/core/modules/user';
import { Color, FontSize, Icon, Spacing, Text } from 'shared/uiKit';
import { TextProcessor } from 'shared/uiKit/textProcessor';
import { navigationService } from 'src/navigation';
import { LogCard } from './LogCard';
import { LogText, logTextStyle } from './LogText';

type Log = Extract<DisplayedMessage, { type: 'log' }>;
/**
 * Narrows the union of events to the members with the given type, so each form below can read its
 * own fields.
 */
type Event<Type extends Log['event']['type']> = Log['event'] & { type: Type };
type RecordEvent = Event<'folderCompleted' | 'folderUnchecked' | 'folderCreated'>;

/**
 * Needs an entry for each type in RecordEvent, as the log looks its text up by the event's type.
 */
const textKeys = {
  folderCompleted: 'logFolderChecked',
  folderUnchecked: 'logFolderUnchecked',
  folderCreated: 'logFolderCreated',
} as const;

const white = { color: 'WHITE', userColor: 'WHITE' } as const;

/** The way to a record, or the news that it's gone. */
function useOpenRecord(roomId: string) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  // Whether the record is gone is passed in with the press, because it is the event that knows it.
  // A deleted record never reaches the navigation.
  return (schemaId: string, folderId: string, isDeleted: boolean) => {
    if (isDeleted) dispatch(showInfo({ title: t('modularFolderNoLongerExists') }));
    else navigationService.navigate('ModularFolderDetails', { roomId, schemaId, folderId });
  };
}

/**
 * The sender of the log is the person named in the text, and a press on the name opens their
 * contact sheet while the rest of the card opens the record.
 */
function RecordLog({ log: { roomId, senderId }, event }: { log: Log; event: RecordEvent }) {
  const { t } = useTranslation();
  const openRecord = useOpenRecord(roomId);
  const username = useSelector(selectUsername(senderId));
  // The deletion mark may be absent, which is why it is compared with true below: absent counts as
  // still there.
  const { schemaId, folderId, relatedRessourceDeleted } = event;
  return (
    <LogCard
      accessibilityLabel={t('openFolder')}
      onPress={() => openRecord(schemaId, folderId, relatedRessourceDeleted === true)}
    >
      <LogText
        {...white}
        i18nKey={textKeys[event.type]}
        values={{ ...event, username }}
        userId={senderId}
        schemaId={schemaId}
      />
    </LogCard>
  );
}

/** Several records that somebody made one after the other lead to the list of their kind. */
function GroupedLog({ log: { roomId }, event: { groupedBy, messages } }: { log: Log; event: Event<'group'> }) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  // The first message stands for the whole group: its sender, kind of record and kind's name fill
  // the text.
  const [oldest] = messages;
  // Runs before the early return, since hooks must be called in the same order on each render;
  // hence the optional access for an empty group.
  const username = useSelector(selectUsername(oldest?.senderId));
  // Just a warning. What decides is the next check, on the first message itself, which also draws
  // nothing for an empty group.
  if (groupedBy !== 'folderCreated') console.warn(groupedBy, 'should not be grouped');
  if (oldest?.event.type !== 'folderCreated') return null;
  const { schemaId, schemaName } = oldest.event;
  const open = () => {
    // One record left is enough: of two with one deleted the list still opens, while with both
    // deleted the alert appears.
    const isLeft = messages.some(({ event }) => event.type === 'folderCreated' && !event.relatedRessourceDeleted);
    // Without a schemaId there is no list to open, so that case ends in the alert as well.
    if (schemaId && isLeft) navigationService.navigate('ModularFolders', { roomId, schemaId });
    else dispatch(showInfo({ title: t('modularFoldersNoLongerExist') }));
  };
  return (
    <LogCard accessibilityLabel={t('open')} onPress={open}>
      <LogText
        {...white}
        i18nKey="logFolderCreatedGrouped"
        values={{ username, schemaName, count: messages.length }}
        userId={oldest.senderId}
        schemaId={schemaId}
      />
    </LogCard>
  );
}

/**
 * Stands as plain text without a card, so it takes a dark colour where the cards use white.
 */
function ArrivalLog({ event: { userId, poolId } }: { event: Event<'internalMemberJoinedPool'> }) {
  const username = useSelector(selectUsername(userId));
  // A user who isn't in the store, or has no colour, gets the colour of the surrounding text; an
  // unknown pool leaves its name empty.
  const userColor = useSelector(selectUser(userId))?.usernameColor ?? 'FONT_HIGH_EMPHASIS';
  const name = useSelector(selectOnePool(poolId))?.name ?? '';
  return (
    <LogText
      i18nKey="logInternalMemberJoinedPool"
      values={{ name, username }}
      userId={userId}
      color="FONT_HIGH_EMPHASIS"
      userColor={userColor}
    />
  );
}

/**
 * The text comes ready in the event and isn't translated, so it goes through TextProcessor, which
 * makes links and phone numbers pressable, instead of LogText.
 */
function WorkflowLog({ log: { roomId }, event }: { log: Log; event: Event<'workflowMessage'> }) {
  const { t } = useTranslation();
  const openRecord = useOpenRecord(roomId);
  const { text, source, relatedRessourceDeleted } = event;
  // Work on anything but a record passes no onPress, which turns the card into plain content. As
  // source is a constant, TypeScript carries this check into the callback that reads its ids.
  const isAboutRecord = source?.type === 'modularFolder';
  return (
    <>
      <View style={styles.automated}>
        <Icon name="flash-fill" size="MINI" color="BLUE_SAVOY" />
        <Text size="SMALL" color="BLUE_SAVOY" style={styles.automatedText}>
          {t('workflow.automaticallyGenerated')}
        </Text>
      </View>
      <LogCard
        accessibilityLabel={t('open')}
        onPress={isAboutRecord ? () => openRecord(source.schemaId, source.id, relatedRessourceDeleted) : undefined}
      >
        <TextProcessor enableLinks enablePhone textStyle={styles.workflow} linkStyle={styles.link}>
          {text}
        </TextProcessor>
      </LogCard>
    </>
  );
}

function LogContent({ log }: { log: Log }) {
  const { event } = log;
  switch (event.type) {
    case 'group':
      return <GroupedLog log={log} event={event} />;
    case 'internalMemberJoinedPool':
      return <ArrivalLog event={event} />;
    case 'workflowMessage':
      return <WorkflowLog log={log} event={event} />;
    // What remains are the three types of RecordEvent. A new type of event fails to compile here
    // until it gets a case of its own or joins them.
    default:
      return <RecordLog log={log} event={event} />;
  }
}

/** Something that happened around the room. */
export function MessageLog({ message }: { message: Log }) {
  const date = useMessageDate(message.createdAt);
  // Called for every log, whatever its event, because a hook can't be put behind a condition.
  useModularFoldersAtHand(message.roomId, getRecordIds(message.event));
  return (
    <View
      style={[messageStyles.messageContentContainer, styles.log]}
      nativeID="ide2e-log-message"
      testID="ide2e-log-message"
    >
      <LogContent log={message} />
      <Text style={messageStyles.date}>{date}</Text>
    </View>
  );
}

/**
 * The workflow's text repeats LogText's alignment, size and line height, so both kinds of card
 * look alike.
 */
const styles = StyleSheet.create({
  log: { alignItems: 'center', paddingHorizontal: Spacing.S24 },
  automated: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S4, marginBottom: Spacing.S4 },
  automatedText: { flexShrink: 1 },
  workflow: { ...logTextStyle, color: Color.WHITE, fontSize: FontSize.MEDIUM },
  link: { color: Color.WHITE, textDecorationLine: 'underline' },
});
