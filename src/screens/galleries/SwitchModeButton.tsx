/*
 * Draws the floating button that switches the photo tab of a room between its list and its map.
 * The screen that has the focus decides everything: the text, the icon, the event that is tracked
 * and the tab that a press asks for. The press only writes that tab to the store, so whoever reads
 * the store does the switching. While the selection footer has functions to offer, nothing is
 * drawn.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { FloatingActionButton } from 'shared/components/floatingActionButton';
import { useSelectionFooterFunctions } from 'shared/components/gallery';
import { PhotoTabSlice } from 'shared/core/modules/miniMedia';
import { selectRoomTitle } from 'shared/core/modules/room';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Spacing } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';

type SwitchModeButtonProps = { roomId: string; focusedScreen: 'gallery' | 'map' };

/** Leads from the photos of a room to where they were taken, and back. What is selected has its own buttons there. */
export function SwitchModeButton({ roomId, focusedScreen }: SwitchModeButtonProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { bottom } = useSafeAreaInsets();
  const roomName = useSelector(selectRoomTitle(roomId)) ?? '';
  // The last hook of this component. It may return early here, but a hook added further down would
  // run in some drawings and not in others, which React forbids.
  if (useSelectionFooterFunctions({ roomId, selectionSource: 'photoGallery' })) return null;
  const isMap = focusedScreen === 'map';
  const text = t(isMap ? 'conversationPhotoTab.seePhotoList' : 'conversationPhotoTab.seePhotoMap');
  const press = () => {
    trackEvent(
      isMap
        ? { eventName: 'Click On Conversation PhotoList Button', source: 'photo_gallery' }
        : {
            eventName: 'Click On Conversation Map Button',
            room_id: roomId,
            room_name: roomName,
            source: 'photo_tab',
          },
    );
    dispatch(PhotoTabSlice.actions.updateSelectedTab(isMap ? 'gallery' : 'map'));
  };
  // A phone without a bottom inset still keeps the button S16 away from the edge.
  return (
    <View style={[styles.place, { bottom: Math.max(bottom, Spacing.S16) }]}>
      <FloatingActionButton
        text={text}
        iconName={isMap ? 'grid-01' : 'map-04'}
        accessibilityLabel={text}
        onPress={press}
      />
    </View>
  );
}

/**
 * The strip is as wide as the screen, to centre the button. With box-none it takes no touches
 * itself, so those beside the button reach what lies below.
 */
const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'box-none' },
});
