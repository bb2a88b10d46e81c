/*
 * Lays out a room's page: documents and schemas in a scrolling part, reports outside it.
 * WorksiteFolder takes the room from the route, subscribes to its data and holds which panel is
 * open, while WorksiteFolderContent depends on the room's id alone.
 */
import { memo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useLiveMiniMedias } from 'shared/components/gallery';
import { SectionSpacer } from 'shared/components/modular/details';
import { useSubscribeToDirectories } from 'shared/core/modules/directory';
import { useSubscribeToModularFolders } from 'shared/core/modules/modularFolder';
import { useTrackPage } from 'shared/core/modules/tracking';
import { ColorStyle } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { scrollsUpAndDown } from 'shared/uiKit/phone/scrollsUpAndDown';
import { type ScreenRecord, useRouteService } from 'src/navigation';
import type { ConversationParams } from 'src/screens/conversation';
import { useAndroidBackToMessenger } from 'src/screens/conversation/backBehaviour';
import { DocumentSection } from './documents';
import { RoomReportSection } from './report';
import { SchemaListSection } from './SchemaListSection';

/**
 * With a single string as its prop, memo spares the sections a render when only the opened panel
 * changes. A prop that is new on each render would undo that.
 */
const WorksiteFolderContent = memo(function WorksiteFolderContent({ roomId }: { roomId: string }) {
  // With 'handled', a tap on a button works while the keyboard is up and doesn't just close it.
  return (
    <ScrollView style={[styles.scroll, scrollsUpAndDown]} keyboardShouldPersistTaps="handled">
      <SectionSpacer />
      <DocumentSection roomId={roomId} />
      <SectionSpacer />
      <SchemaListSection roomId={roomId} />
    </ScrollView>
  );
});

/** The page of a conversation that gathers what a room keeps. */
function WorksiteFolder() {
  const routeService = useRouteService<ConversationParams>();
  const roomId = routeService.getParam('roomId', '');
  // The route's value is only the start: useState reads it on the first render, and from then on
  // setOpenedPanel decides. A later change of the parameter opens nothing on a mounted page.
  const [openedPanel, setOpenedPanel] = useState(routeService.getParam('openedPanel'));
  const { bottom } = useSafeAreaInsets();
  useAndroidBackToMessenger();
  useTrackPage('WorksiteFolder', { identifier: roomId });
  useSubscribeToDirectories(roomId);
  useLiveMiniMedias(roomId);
  // Last: the records of a large site take longest, and answers come in the order of the questions.
  useSubscribeToModularFolders(roomId);
  return (
    <View style={[styles.page, { paddingBottom: bottom }]}>
      <WorksiteFolderContent roomId={roomId} />
      <RoomReportSection roomId={roomId} openedPanel={openedPanel} setOpenedPanel={setOpenedPanel} />
    </View>
  );
}

export const WorksiteFolderScreen: ScreenRecord = { Component: WorksiteFolder };

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  scroll: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_STANDARD },
});
