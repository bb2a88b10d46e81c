/*
 * The header of a conversation while no messages are selected. Its middle opens the information
 * about the room, and its right side offers the search and the list of members. Title, room and
 * member count come from the store by roomId, while going back is left to the onBack of whoever
 * renders it.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { selectRoom, selectRoomMembersCount, selectRoomTitle } from 'shared/core/modules/room';
import { trackEvent } from 'shared/core/runtime/analytics';
import { DefaultLayoutHeader, HeaderIconButton, HeaderSide, Pressable, Spacing, Text } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { navigationService } from 'src/navigation';
import { OpenSearchButton } from '../search';
import type { ConversationParams } from '../types';
import { ConversationTitle } from './ConversationTitle';

type DefaultConversationHeaderProps = { onBack: () => void; routeParams: ConversationParams };

export function DefaultConversationHeader({ onBack, routeParams: { roomId } }: DefaultConversationHeaderProps) {
  const { t } = useTranslation();
  // Undefined until the room is in the store. The members button then shows no number, though it
  // can still be pressed.
  const room = useSelector(selectRoom(roomId));
  // Used only for the tracked event; ConversationTitle selects the visible title itself.
  const title = useSelector(selectRoomTitle(roomId)) ?? '';
  const memberCount = useSelector(selectRoomMembersCount(roomId));
  const seeMembers = () => {
    trackEvent({ eventName: 'View Room Members', room_id: roomId, room_name: title, source: 'room_header' });
    navigationService.navigate('ConversationSearchMember', { roomId });
  };
  return (
    <DefaultLayoutHeader
      noDivider
      centerHeader={false}
      headerLeft={<HeaderIconButton icon="chevron-left" accessibilityLabel={t('close')} onPress={onBack} />}
      header={
        <Pressable
          accessibilityLabel={t('conversationHeader.seeConversationInformation')}
          hitSlop={Spacing.S4}
          onPress={() => navigationService.navigate('ConversationInfo', { roomId })}
          style={dimmedWhilePressed(styles.title, 0.6)}
        >
          <ConversationTitle roomId={roomId} />
          <Text size="SMALL" color="FONT_MEDIUM_EMPHASIS" numberOfLines={1}>
            {t('conversationHeader.seeConversationInformation')}
          </Text>
        </Pressable>
      }
      headerRight={
        <HeaderSide>
          <OpenSearchButton roomId={roomId} />
          <HeaderIconButton
            condensed
            icon="users-01"
            // Without network the room may not have come yet: nobody knows then who is in it.
            text={room && String(memberCount)}
            accessibilityLabel={t('members')}
            onPress={seeMembers}
          />
        </HeaderSide>
      }
    />
  );
}

/**
 * The title takes the width that both sides leave over. With minWidth 0 it may become narrower
 * than its text, so a long name is shortened and does not push the buttons away.
 */
const styles = StyleSheet.create({ title: { flex: 1, minWidth: 0 } });
