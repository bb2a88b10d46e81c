/*
 * Shows a room's photos either as a gallery or on a map, with a button to switch between them. The
 * choice is read from the store and not kept here, and it goes to the button as well.
 */
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { PhotoTabSelectors } from 'shared/core/modules/miniMedia';
import { useTrackPage } from 'shared/core/modules/tracking';
import { FadeIn } from 'shared/uiKit';
import { type ScreenRecord, useRouteService } from 'src/navigation';
import { MapController } from 'src/screens/map';
import { PhotoGalleryPage } from './PhotoGalleryPage';
import { SwitchModeButton } from './SwitchModeButton';

/** Where the photos of the room were taken. */
function PhotoMapPage({ roomId }: { roomId: string }) {
  useTrackPage('ConversationMapScreen');
  // The context is an object, which would be a new one at each render without the memo. This way
  // it stays the same until the room changes.
  return <MapController context={useMemo(() => ({ location: 'PhotoGallery', roomId }), [roomId])} />;
}

/** The page of a conversation with all its photos. Each room shows them as the last one did. */
function PhotoTab() {
  const roomId = useRouteService<{ roomId: string }>().getParam('roomId', '');
  const selectedTab = useSelector(PhotoTabSelectors.selectedTab);
  // The key makes React mount `FadeIn` anew when the tab changes, so the page that left loses its
  // local state. Every value other than "map" leads to the gallery.
  return (
    <View style={styles.page}>
      <FadeIn key={selectedTab} visible style={styles.page}>
        {selectedTab === 'map' ? <PhotoMapPage roomId={roomId} /> : <PhotoGalleryPage roomId={roomId} />}
      </FadeIn>
      <SwitchModeButton roomId={roomId} focusedScreen={selectedTab} />
    </View>
  );
}

export const PhotoTabScreen: ScreenRecord = { Component: PhotoTab };

const styles = StyleSheet.create({ page: { flex: 1 } });
