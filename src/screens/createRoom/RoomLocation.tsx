/*
 * Lets the user find a place by search or on the map and gives it to the new room. Both ways write
 * to one value, which is also noted among the answers begun so far. Confirming merely sets a flag:
 * an effect then waits for the room to be in the store and for the map's whenNamed, dispatches the
 * place and moves on. Ignoring goes straight to the next step.
 */
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import {
  MapDisplayerCenteredOnCurrentLocation,
  type MapDisplayerHandle,
  PlaceSearchBar,
} from 'shared/components/place';
import { RoomActions, selectRoom } from 'shared/core/modules/room';
import { formatAddress } from 'shared/core/runtime/helpers';
import { ActionFooter, Button, Icon, PixelSize, Spacing, Text } from 'shared/uiKit';
import { useLatest, useSafeAreaInsets } from 'shared/uiKit/hooks';
import { useBegunState } from './begunRoom';
import { StepLayout } from './StepLayout';
import { CreateRoomPanelEnum } from './steps';

type LayoutProps = { roomId: string; onNext: () => void };

function RoomLocationLayout({ roomId, onNext }: LayoutProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const map = useRef<MapDisplayerHandle>(null);
  const [place, setPlace] = useBegunState('place', undefined);
  const [isConfirming, setConfirming] = useState(false);
  const isRoomThere = useSelector(selectRoom(roomId)) !== undefined;
  // Read through `latest.current`, so that a new place or callback need not restart the effect
  // below.
  const latest = useLatest({ place, onNext });

  // Only a room that has arrived can take the place.
  const canFinish = isConfirming && isRoomThere;
  useEffect(() => {
    if (!canFinish) return;
    let isOver = false;
    const finish = () => {
      // Read after the wait, so a change made to the place in the meantime is included.
      const { place: geolocation } = latest.current;
      if (isOver) return;
      // This turns canFinish false and so triggers the cleanup, but isOver has already been
      // checked: the dispatch and the timer still go ahead.
      setConfirming(false);
      // If no place is left by now, the step stays open with its button released.
      if (!geolocation) return;
      dispatch(RoomActions.addCreatedRoomLocation({ roomId, geolocation }));
      // The place is taken care of before the next step slides in.
      setTimeout(() => latest.current.onNext(), 0);
    };
    // Without a map handle this resolves to undefined, and finish still runs.
    void Promise.resolve(map.current?.whenNamed()).then(finish);
    return () => {
      isOver = true;
    };
  }, [canFinish, roomId, dispatch, latest]);

  // Ending the confirmation cleans up the effect, so a finish that is still waiting neither adds
  // the place nor calls onNext a second time.
  const ignore = () => {
    setConfirming(false);
    onNext();
  };
  return (
    <View style={styles.fill}>
      <PlaceSearchBar
        nativeID="create-room-search-bar-location"
        extraPadding={Spacing.S16}
        setLocation={(found) => {
          setPlace(found);
          map.current?.focusOnLocation(found);
        }}
      />
      <View style={styles.fill}>
        <MapDisplayerCenteredOnCurrentLocation ref={map} isEditing location={place} setLocation={setPlace} />
      </View>
      <View style={styles.address}>
        <Icon name="marker-pin-01" />
        <Text weight="medium" numberOfLines={2} style={styles.text}>
          {formatAddress(place)}
        </Text>
      </View>
      <ActionFooter backgroundColor="WHITE">
        <Button
          text={t('createRoom.roomLocation.next')}
          loading={isConfirming}
          onPress={() => setConfirming(place !== undefined)}
        />
        <Button variant="SECONDARY" text={t('createRoom.roomLocation.ignore')} onPress={ignore} />
      </ActionFooter>
    </View>
  );
}

/** Where the site is. */
export function RoomLocation({ onClose, ...layout }: LayoutProps & { onClose: () => void }) {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  return (
    <StepLayout title={t('createRoom.roomLocation.title')} onClose={onClose} step={CreateRoomPanelEnum.LOCATION}>
      <RoomLocationLayout {...layout} />
      <View style={{ height: bottom }} />
    </StepLayout>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  address: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S8,
    minHeight: PixelSize.S56,
    paddingHorizontal: Spacing.S16,
  },
  text: { flexShrink: 1 },
});
