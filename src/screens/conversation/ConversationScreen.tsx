import { useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { RoomBanner } from 'shared/components/roomBanner';
import { actions } from 'shared/core/modules/message';
import { MessageDataActions } from 'shared/core/modules/messageData';
import {
  focusRoom,
  getRoomTrackingType,
  selectRoom,
  selectRoomIsExternal,
  selectRoomTitle,
  subscribeToRoom,
  subscribeToRoomUsers,
  unsubscribeFromRoom,
  unsubscribeFromRoomUsers,
} from 'shared/core/modules/room';
import { useTrackEventOnceWithData } from 'shared/core/modules/tracking';
import { selectCurrentContextAtLeastStandardOrSuperadmin } from 'shared/core/modules/user';
import { ColorStyle, KeyboardAvoidingView, PortalHost } from 'shared/uiKit';
import { useAndroidBackHandler, useSafeAreaInsets } from 'shared/uiKit/hooks';
import { type ScreenRecord, useRouteService } from 'src/navigation';
import { leaveConversation } from './backBehaviour';
import { ConversationComposer } from './composer';
import { conversationElements } from './elements';
import { conversationNavigationOptions } from './header';
import { ConversationMessageArea } from './messageArea/ConversationMessageArea';
import { MessageTextEditorProvider } from './messageMenu/textEditor';
import type { ConversationParams } from './types';
import { useTrackCurrentRoom } from './useTrackCurrentRoom';

/** Keeps the room, its members and its messages live for as long as it's on screen. */
function useLiveRoom(roomId: string): void {
  const dispatch = useDispatch();
  // What is outdated of the messages in memory leaves before the list of messages looks for its own there.
  useLayoutEffect(() => {
    const room = { roomId };
    dispatch(focusRoom(room));
    dispatch(MessageDataActions.subscribe(room));
    // Few questions are underway at once. Where the conversation begins hangs on this one.
    dispatch(subscribeToRoom(room));
    dispatch(subscribeToRoomUsers(room));
    return () => {
      dispatch(MessageDataActions.unsubscribe(room));
      dispatch(unsubscribeFromRoomUsers(room));
      dispatch(unsubscribeFromRoom(room));
    };
  }, [dispatch, roomId]);
}

function useTrackConversation(roomId: string): void {
  const room = useSelector(selectRoom(roomId));
  const title = useSelector(selectRoomTitle(roomId)) ?? '';
  const type = getRoomTrackingType(room);
  useTrackEventOnceWithData(room && { eventName: 'View Conversation', room_id: roomId, room_name: title, type });
}

/** Colleagues are reminded that somebody from outside reads along. Guests know. */
function useContextShowExternalBanner(roomId: string): boolean {
  const isExternal = useSelector(selectRoomIsExternal(roomId));
  const isColleague = useSelector(selectCurrentContextAtLeastStandardOrSuperadmin);
  return isExternal && isColleague;
}

/** How far down the screen a view begins: as much the keyboard is nearer to it than it knows. */
function useDistanceFromTop() {
  const view = useRef<View>(null);
  const [distance, setDistance] = useState(0);
  const measure = () => view.current?.measureInWindow((_x, y) => setDistance(y));
  return { view, measure, distance };
}

const { Tutorial, panels, overlays } = conversationElements;

const renderElements = (elements: typeof panels, roomId: string) =>
  elements.map((Element, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the lists never change
    <Element key={index} roomId={roomId} />
  ));

function Conversation() {
  const routeService = useRouteService<ConversationParams>();
  const roomId = routeService.getParam('roomId', '');
  const defaultInput = routeService.getParam('defaultInput');
  const backOptions = routeService.getParam('backOptions');
  useLiveRoom(roomId);
  useTrackConversation(roomId);
  useTrackCurrentRoom(roomId);
  const dispatch = useDispatch();
  useAndroidBackHandler(() => {
    // Whoever comes back later means to write there, and may no longer see what they had chosen.
    dispatch(actions.deselectMessage({ roomId, all: true }));
    leaveConversation({ backOptions });
    return true;
  });
  const hasExternalBanner = useContextShowExternalBanner(roomId);
  const { bottom } = useSafeAreaInsets();
  const { view, measure, distance } = useDistanceFromTop();
  return (
    <MessageTextEditorProvider roomId={roomId}>
      <View ref={view} onLayout={measure} style={[styles.screen, { paddingBottom: bottom }]}>
        <KeyboardAvoidingView style={styles.fill} keyboardVerticalOffset={distance}>
          <ConversationMessageArea roomId={roomId} />
          {hasExternalBanner && <RoomBanner bannerType="external" />}
          <ConversationComposer roomId={roomId} defaultInput={defaultInput} />
        </KeyboardAvoidingView>
        {renderElements(panels, roomId)}
      </View>
      {renderElements(overlays, roomId)}
      <Tutorial roomId={roomId} />
      <View style={[StyleSheet.absoluteFill, styles.host]}>
        <PortalHost hostname="CONVERSATION" />
      </View>
    </MessageTextEditorProvider>
  );
}

export const ConversationScreen: ScreenRecord = {
  Component: Conversation,
  NavigationOptions: conversationNavigationOptions,
};

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  fill: { flex: 1 },
  host: { pointerEvents: 'box-none' },
});
