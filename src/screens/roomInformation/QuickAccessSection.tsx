/*
 * Shows a row of two or three round buttons at the top of a room's information: members, the way
 * to the room's place, and search. The members button and the search button record an analytics
 * event before they act. Members open by navigation, while search only sets a flag in a shared
 * context, so this section keeps no state of its own.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { openItinerary } from 'shared/components/place';
import type { Geolocation } from 'shared/core/domain/geolocation';
import type { Room } from 'shared/core/domain/room';
import { ZSchemaRemarkableColumns } from 'shared/core/domain/schema';
import { getExistingRoomRecordField, selectRoomMembersCount, selectRoomTitle } from 'shared/core/modules/room';
import { trackEvent } from 'shared/core/runtime/analytics';
import { ColorStyle, Icon, type IconProps, Pressable, Spacing, Text } from 'shared/uiKit';
import { useMeshContext } from 'shared/uiKit/hooks';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { navigationService } from 'src/navigation';
import { SearchConversationContext } from 'src/screens/conversation/search';

/**
 * The text serves twice: it's the visible label and what a screen reader says for the whole
 * button.
 */
type QuickAccessButtonProps = { text: string; iconName: IconProps['name']; onPress: () => void };

export const QuickAccessButton = ({ text, iconName, onPress }: QuickAccessButtonProps) => (
  <Pressable accessibilityLabel={text} onPress={onPress} style={dimmedWhilePressed(styles.button)}>
    <View style={styles.badge}>
      <Icon name={iconName} size="MEDIUM" />
    </View>
    <Text weight="medium" style={styles.label}>
      {text}
    </Text>
  </Pressable>
);

/** What people open a room's information for most of the time. */
export function QuickAccessSection({ room }: { room: Room }) {
  const { t } = useTranslation();
  const { id: roomId, record } = room;
  // Used for the analytics event alone, so a room without a title simply reports an empty one.
  const title = useSelector(selectRoomTitle(roomId)) ?? '';
  const membersCount = useSelector(selectRoomMembersCount(roomId));
  // Only the setter is picked, as this section starts a search but doesn't need to know whether
  // one is running.
  const setSearching = useMeshContext(SearchConversationContext, (fields) => fields.setSearching);
  // The field may be missing from the record, or be there without coordinates. In both cases
  // coords is undefined and the itinerary button is left out, which leaves two buttons in the row.
  // The check asks whether coords exist, not what numbers they hold.
  const place = getExistingRoomRecordField<Geolocation>(record.properties, ZSchemaRemarkableColumns.ROOM_GEOLOCATION);
  const coords = place?.coords;
  const seeMembers = () => {
    trackEvent({ eventName: 'View Room Members', room_id: roomId, room_name: title, source: 'room_info_sheet' });
    navigationService.navigate('ConversationSearchMember', { roomId });
  };
  // Nothing navigates here: whatever reads SearchConversationContext has to react to the flag.
  const search = () => {
    trackEvent({ eventName: 'Click on Search', room_id: roomId, from: 'information_panel' });
    setSearching(true);
  };
  return (
    <View style={styles.row}>
      <QuickAccessButton
        text={t('conversationInformationSheet.conversationMembers', { membersCount })}
        iconName="users-01"
        onPress={seeMembers}
      />
      {coords && (
        <QuickAccessButton
          text={t('itinerary')}
          iconName="navigation-pointer-01"
          onPress={() => openItinerary(coords, { roomId, source: 'conversation' })}
        />
      )}
      <QuickAccessButton text={t('searchSimple')} iconName="search-md" onPress={search} />
    </View>
  );
}

/**
 * The radius is half of this, 22, which makes the badge a circle. Width and height have to stay
 * equal for that.
 */
const BADGE_SIZE = 44;

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    // Enlarged labels would lie over each other.
    flexWrap: 'wrap',
    justifyContent: 'space-evenly',
    gap: Spacing.S8,
    paddingVertical: Spacing.S16,
    paddingHorizontal: Spacing.S8,
    backgroundColor: ColorStyle.BACKGROUND_LIGHT,
  },
  button: { alignItems: 'center', gap: Spacing.S8 },
  badge: {
    width: BADGE_SIZE,
    height: BADGE_SIZE,
    borderRadius: BADGE_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
  },
  label: { textAlign: 'center' },
});
