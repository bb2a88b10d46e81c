/*
 * Lists the other members of a room under two headings, those who have read a message and those
 * who haven't. useSections derives both groups from the store, comparing how far each member has
 * read with the time of the message. The list then draws a header, the rows and a footer for each
 * section, and sectionLooks supplies the wording and the colour. Since all of it comes from
 * selectors, members move from one group to the other while the list is open.
 */
import { useTranslation } from 'react-i18next';
import { SectionList, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RoomMember } from 'shared/core/domain/room';
import { MessageDataSelectors } from 'shared/core/modules/messageData';
import { selectRoomMembersAndReadStatus } from 'shared/core/modules/room';
import { selectCurrentUserId, selectUsername } from 'shared/core/modules/user';
import { Color, ColorStyle, Icon, Spacing, Text } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';

/**
 * The keys double as the section titles, so a section carries a key and not the text that people
 * see.
 */
const sectionLooks = {
  read: { title: 'readAcknowledgement.ReadBy', empty: 'readAcknowledgement.nobodyHasRead', icon: 'BLUE_ZELFOR' },
  receipt: {
    title: 'readAcknowledgement.SentTo',
    empty: 'readAcknowledgement.notYetSent',
    icon: 'FONT_LOW_EMPHASIS',
  },
} as const;

type Section = { title: keyof typeof sectionLooks; data: readonly RoomMember[] };

/** Nothing while the message isn't there. */
function useSections({ roomId, messageId }: ReadAcknowledgementProps): Section[] | undefined {
  const members = useSelector(selectRoomMembersAndReadStatus(roomId));
  const message = useSelector(MessageDataSelectors.selectMessageInRoom(roomId, messageId));
  const currentUserId = useSelector(selectCurrentUserId);
  if (!message) return undefined;
  // The signed-in user appears in neither group and counts in neither header.
  const others = members.filter(({ userId }) => userId !== currentUserId);
  // A member has one mark for the whole room, not one per message. For a message created at 200,
  // marks of 200 and 350 count as read, 150 doesn't, and neither does a missing mark.
  const hasRead = ({ lastReadMessageCreatedAt: readUpTo }: RoomMember) =>
    readUpTo !== undefined && readUpTo >= message.createdAt;
  const read = others.filter(hasRead);
  const notRead = others.filter((member) => !hasRead(member));
  // The second condition matters when there is nobody else in the room: notRead is empty then as
  // well, but nobody has read anything.
  const isReadByAll = notRead.length === 0 && read.length > 0;
  // With three others of whom two have read, the headers count 2 and 1. Once all three have, the
  // second section goes away. With no others at all, both sections stay and show their texts for
  // an empty list.
  return [{ title: 'read', data: read }, ...(isReadByAll ? [] : [{ title: 'receipt' as const, data: notRead }])];
}

function SectionHeader({ title, data }: Section) {
  const { t } = useTranslation();
  const look = sectionLooks[title];
  return (
    <View style={styles.header}>
      <Icon name="double-check" color={look.icon} />
      <Text weight="medium" color="BLUE_ZELFOR" accessibilityRole="header">
        {`${t(look.title)} (${data.length})`}
      </Text>
    </View>
  );
}

/**
 * Stands in for rows when a section has none, as SectionList draws headers and footers even then.
 * Otherwise it only keeps a distance from the next header.
 */
function SectionFooter({ title, data }: Section) {
  const { t } = useTranslation();
  if (data.length > 0) return <View style={styles.spacer} />;
  return (
    <Text color="FONT_LOW_EMPHASIS" style={styles.empty}>
      {t(sectionLooks[title].empty)}
    </Text>
  );
}

/**
 * Each row looks up its own name, so a changed username redraws that row without a new list of
 * members.
 */
function MemberRow({ userId }: RoomMember) {
  const username = useSelector(selectUsername(userId));
  return (
    <View style={styles.row}>
      <Icon name="user-01" size={24} />
      <Text style={styles.name}>{username}</Text>
    </View>
  );
}

type ReadAcknowledgementProps = { roomId: string; messageId: string };

/** Who has read a message of the user's, and who has yet to. */
export function ReadAcknowledgement(props: ReadAcknowledgementProps) {
  const sections = useSections(props);
  const { bottom } = useSafeAreaInsets();
  if (!sections) return null;
  return (
    <SectionList
      sections={sections}
      keyExtractor={({ userId }) => userId}
      renderItem={({ item }) => <MemberRow {...item} />}
      renderSectionHeader={({ section }) => <SectionHeader {...section} />}
      renderSectionFooter={({ section }) => <SectionFooter {...section} />}
      stickySectionHeadersEnabled
      style={styles.list}
      contentContainerStyle={{ paddingTop: Spacing.S8, paddingBottom: Spacing.S16 + bottom }}
    />
  );
}

/**
 * The headers stick while the rows scroll beneath them, hence their own background.
 */
const styles = StyleSheet.create({
  list: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S8,
    paddingVertical: Spacing.S8,
    paddingHorizontal: Spacing.S16,
    backgroundColor: Color.WHITE,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S12,
    paddingVertical: Spacing.S8,
    paddingHorizontal: Spacing.S16,
  },
  name: { flexShrink: 1 },
  empty: { textAlign: 'center', paddingVertical: Spacing.S8, paddingHorizontal: Spacing.S16 },
  spacer: { height: Spacing.S16 },
});
