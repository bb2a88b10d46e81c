/*
 * Shows what there is to know about one conversation as a screen of its own. An outer component
 * runs the hooks for going back and for leaving, and an inner one turns route params and store
 * values into the props of Infos. The room id comes from the route and leads to the pool, which
 * leads to the schema.
 */
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { selectRoomPoolId } from 'shared/core/modules/room';
import { selectRoomSchemaId } from 'shared/core/modules/schema';
import { ColorStyle, DEFAULT_PORTAL_HOSTNAME } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { keepCovered, ScreenHeader, type ScreenRecord, useRouteService } from 'src/navigation';
import { useAndroidBackToMessenger } from 'src/screens/conversation/backBehaviour';
import type { ConversationDetailsPanel } from 'src/screens/conversation/types';
import { useLeaveWhenLost } from 'src/screens/conversation/useLeaveWhenLost';
import { Infos } from './Infos';
import { useOpenedPanel } from './useOpenedPanel';

export type ConversationInfoParams = {
  roomId: string;
  /** Opens over the screen as soon as it's there. */
  openedPanel?: ConversationDetailsPanel;
  /** Whether the conversation shows again when a panel is closed. */
  isStickyPanel?: boolean;
  /** Where to go when the panel is closed, in place of this screen. */
  backOptions?: { routeName: string; params?: Record<string, unknown> };
};

function ConversationInfoScreenContent() {
  const routeService = useRouteService<ConversationInfoParams>();
  const roomId = routeService.getParam('roomId', '');
  // The inner selector finds the pool of the room, the outer one the schema that this pool uses
  // for rooms. Infos mounts even while the schema isn't known: its loader shows until both the
  // room and a root section are found.
  const schemaId = useSelector(selectRoomSchemaId(useSelector(selectRoomPoolId(roomId))));
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.screen, { paddingBottom: bottom }]}>
      <Infos
        {...useOpenedPanel()}
        roomId={roomId}
        schemaId={schemaId ?? ''}
        isStickyPanel={routeService.getParam('isStickyPanel', false)}
        portalHostname={DEFAULT_PORTAL_HOSTNAME}
      />
    </View>
  );
}

/**
 * The hooks for leaving sit outside the content, so they run whatever Infos shows, its loader
 * included.
 */
function ConversationInfo() {
  const roomId = useRouteService<ConversationInfoParams>().getParam('roomId', '');
  useAndroidBackToMessenger();
  useLeaveWhenLost(roomId);
  return <ConversationInfoScreenContent />;
}

export const ConversationInfoScreen: ScreenRecord = {
  Component: ConversationInfo,
  NavigationOptions: {
    ...keepCovered,
    header: () => <ScreenHeader titleKey="conversationInformationScreen.headerTitle" backKey="back" />,
  },
};

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
