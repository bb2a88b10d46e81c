import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { subscribeToRoom, unsubscribeFromRoom } from 'shared/core/modules/room';
import { geolocationService } from 'shared/core/positionWatcher';
import { PortalHost, SlidePanel } from 'shared/uiKit';
import { type ScreenRecord, useNavigationService, useRouteService } from 'src/navigation';
import { useLeaveWhenLost } from 'src/screens/conversation/useLeaveWhenLost';
import { BegunRoomContext, useBegunRoom, useBegunState } from './begunRoom';
import { RoomDetails } from './details/RoomDetails';
import { RoomName } from './name/RoomName';
import { RoomLocation } from './RoomLocation';
import { RoomMembers } from './RoomMembers';
import { CreateRoomPanelEnum } from './steps';

export type CreateRoomParams = {
  labelIds?: readonly string[];
  /** Its maker had to leave it before it was complete. */
  isReturn?: boolean;
};

const PORTAL = 'createRoomPortal';

/** So that the map finds out at once where the phone is. */
function useWatchedPosition(): void {
  useEffect(() => {
    const logFailure = (error: unknown) => console.error('Cannot follow the position for a new room', error);
    geolocationService.watchGeolocation().catch(logFailure);
    return () => void geolocationService.unwatchGeolocation().catch(logFailure);
  }, []);
}

/** Keeps the room live, once there is one. */
function useSubscribeToRoom(roomId?: string): void {
  const dispatch = useDispatch();
  useEffect(() => {
    if (!roomId) return;
    dispatch(subscribeToRoom({ roomId }));
    return () => {
      dispatch(unsubscribeFromRoom({ roomId }));
    };
  }, [dispatch, roomId]);
}

/** A step stays where it is under the next one. Whoever hears the screen is told of the uppermost alone. */
const Layer = ({ isCovered, children }: { isCovered: boolean; children: ReactNode }) => (
  <View aria-hidden={isCovered} style={styles.fill}>
    {children}
  </View>
);

function CreateRoomSteps({ poolId, labelIds }: { poolId: string; labelIds?: readonly string[] }) {
  const navigationService = useNavigationService();
  const [roomId, setRoomId] = useBegunState('roomId', '');
  const [step, setStep] = useBegunState('step', CreateRoomPanelEnum.CREATE_ROOM);
  // Who comes back to a later step has no use for the field, which would bring up the keyboard.
  const [isNameDue] = useState(!roomId);
  // Nor for the map, which would ask them for their position.
  const [isPlaceDue] = useState(step <= CreateRoomPanelEnum.LOCATION);
  useWatchedPosition();
  useSubscribeToRoom(roomId);
  // Somebody may delete it, and every further answer would be in vain.
  useLeaveWhenLost(roomId);

  // There is no way back: the room is there from the first step on.
  const advanceTo = (next: CreateRoomPanelEnum) => setStep((current) => Math.max(current, next));
  const onClose = () => {
    if (roomId) navigationService.replace('Conversation', { roomId });
    else navigationService.navigate('Home');
  };
  return (
    <View style={styles.fill}>
      <Layer isCovered={step > CreateRoomPanelEnum.CREATE_ROOM}>
        {isNameDue && (
          <RoomName
            poolId={poolId}
            labelIds={labelIds}
            onClose={onClose}
            onRoomCreated={(createdId) => {
              setRoomId(createdId);
              advanceTo(CreateRoomPanelEnum.LOCATION);
            }}
          />
        )}
      </Layer>
      <PortalHost hostname={PORTAL} />
      <SlidePanel name="CreateRoomLocation" portalHostname={PORTAL} open={step >= CreateRoomPanelEnum.LOCATION}>
        {roomId && isPlaceDue && (
          <Layer isCovered={step > CreateRoomPanelEnum.LOCATION}>
            <RoomLocation roomId={roomId} onNext={() => advanceTo(CreateRoomPanelEnum.MEMBERS)} onClose={onClose} />
          </Layer>
        )}
      </SlidePanel>
      <SlidePanel name="CreateRoomMembers" portalHostname={PORTAL} open={step >= CreateRoomPanelEnum.MEMBERS}>
        {roomId && (
          <Layer isCovered={step > CreateRoomPanelEnum.MEMBERS}>
            <RoomMembers
              roomId={roomId}
              poolId={poolId}
              onMembersAdded={() => advanceTo(CreateRoomPanelEnum.DETAILS)}
              onClose={onClose}
            />
          </Layer>
        )}
      </SlidePanel>
      <SlidePanel name="CreateRoomDetails" portalHostname={PORTAL} open={step >= CreateRoomPanelEnum.DETAILS}>
        {roomId && <RoomDetails roomId={roomId} poolId={poolId} onClose={onClose} />}
      </SlidePanel>
    </View>
  );
}

function CreateRoom() {
  const params = useRouteService<CreateRoomParams>();
  // A notification may lead to another workspace meanwhile.
  const [poolId] = useState(useSelector(selectCurrentPoolId));
  const notes = useBegunRoom(poolId, params.getParam('isReturn', false), params.getParam('labelIds'));
  return (
    poolId && (
      <BegunRoomContext value={notes}>
        <CreateRoomSteps poolId={poolId} labelIds={notes.begun.labelIds} />
      </BegunRoomContext>
    )
  );
}

/** A new room, which is there once it has a name. The further steps complete it. */
export const CreateRoomScreen: ScreenRecord = {
  Component: CreateRoom,
  NavigationOptions: { headerShown: false, animation: 'slide_from_bottom', gestureDirection: 'vertical' },
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
