/*
 * Offers a new room by a floating button, in a plain form and in one that is laid over the list.
 * The second wraps the first, and hides its text while the context of the list reports scrolling
 * down.
 */
import { useContext } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { FloatingActionButton } from 'shared/components/floatingActionButton';
import { Spacing } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { RoomListContext } from '../roomList/RoomListContext';

type AddRoomButtonProps = { isTextHidden?: boolean; onPress: () => void };

/**
 * The props are spread first, so a caller can't replace the text, the icon or the label.
 */
export function AddRoomButton(props: AddRoomButtonProps) {
  const { t } = useTranslation();
  return (
    <FloatingActionButton
      {...props}
      text={t('newRoom')}
      iconName="plus"
      accessibilityLabel={t('createRoom.roomName.title')}
    />
  );
}

/** Over the list. It makes room while somebody scrolls down. */
export function LayoutedAddRoomButton({ onPressCreate }: { onPressCreate: () => void }) {
  const { bottom } = useSafeAreaInsets();
  // Needs a RoomListProvider above it. Without one the default of the context applies, and the
  // text stays.
  const { isScrollingDown } = useContext(RoomListContext);
  return (
    <View style={[styles.corner, { bottom: Math.max(bottom, Spacing.S24) }]}>
      <AddRoomButton isTextHidden={isScrollingDown} onPress={onPressCreate} />
    </View>
  );
}

const styles = StyleSheet.create({ corner: { position: 'absolute', right: Spacing.S16, zIndex: 999 } });
