/*
 * Draws a tab at the right edge that calls `onPress` and then records the click with the room's
 * id, its member count and whether it is external. When it shows and how the list moves is up to
 * the parent.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { selectRoomIsExternal, selectRoomMembersCount } from 'shared/core/modules/room';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Color, Icon, PixelSize, Pressable, Radius } from 'shared/uiKit';

/** Leads back to the newest message. */
export function ScrollToBottomButton({ roomId, onPress }: { roomId: string; onPress: () => void }) {
  const { t } = useTranslation();
  const is_shared = useSelector(selectRoomIsExternal(roomId));
  const member_count = useSelector(selectRoomMembersCount(roomId));
  // The list is told first, so a failure while recording can't keep the user from getting there.
  const press = () => {
    onPress();
    trackEvent({ eventName: 'Click On Go Down To Last Message', room_id: roomId, is_shared, member_count });
  };
  return (
    <View style={styles.tab}>
      <Pressable accessibilityLabel={t('seeLastMessage')} hitSlop={8} onPress={press} style={styles.button}>
        <Icon name="chevron-down" size={26} color="ACTION_CTA" />
      </Pressable>
    </View>
  );
}

/**
 * The absolute position lays the tab over the messages without taking space from them.
 */
const styles = StyleSheet.create({
  tab: {
    position: 'absolute',
    right: 0,
    bottom: 24,
    padding: 4,
    borderTopLeftRadius: Radius.MAXIMUM,
    borderBottomLeftRadius: Radius.MAXIMUM,
    backgroundColor: Color.WHITE,
    boxShadow: '0 1px 6px rgba(0, 0, 0, 0.18)',
  },
  button: { width: PixelSize.S36, height: PixelSize.S36, alignItems: 'center', justifyContent: 'center' },
});
