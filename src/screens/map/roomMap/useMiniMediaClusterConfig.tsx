import { useMemo } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { PhotoGalleryPanelForMap } from 'shared/components/gallery';
import { BaseMediaMarker } from 'shared/components/map/markers';
import type { ClusterConfig, ClusterRendererProps } from 'shared/components/map/view';
import type { MiniMedia } from 'shared/core/domain/miniMedia';
import { MiniMediaSelectors, MiniMediaStateActions } from 'shared/core/modules/miniMedia';
import { useClusterPanel } from '../clusters/useClusterPanel';

/** Photos that would cover one another: the first of them, and how many there are. */
function MiniMediaCluster({ isHovered, markerCount, markers }: ClusterRendererProps<MiniMedia>) {
  const photo = markers[0]?.properties.marker.element.ref;
  return (
    <BaseMediaMarker
      isHovered={isHovered}
      pillCount={markerCount}
      thumbnailUrl={photo?.type === 'image' ? photo.preview.downloadUrl : undefined}
    />
  );
}

/** Photos that were taken near one another open as a gallery, and at one place page by page. */
export function useMiniMediaClusterConfig({ roomId }: { roomId: string }) {
  const dispatch = useDispatch();
  const { open, panel } = useClusterPanel<MiniMedia>();
  const clusterConfig = useMemo(
    (): ClusterConfig<MiniMedia> => ({
      ClusterRenderer: MiniMediaCluster,
      onPress(leaves, isMaxZoom) {
        const photos = leaves.map(({ properties }) => properties.marker.element.ref);
        if (!isMaxZoom) return open(photos);
        const mediaIds = photos.map(({ messageId }) => messageId);
        const [messageId] = mediaIds;
        if (messageId) dispatch(MiniMediaStateActions.openMiniMediaCarousel({ roomId, messageId, mediaIds }));
      },
    }),
    [dispatch, roomId, open],
  );
  const photos = useSelector(MiniMediaSelectors.selectMiniMediasOfType(roomId, ['image']));
  // One that is taken back meanwhile leaves the panel too.
  const medias = useMemo(() => {
    const held = new Set(panel.items.map(({ id }) => id));
    return photos.filter(({ id }) => held.has(id));
  }, [photos, panel.items]);
  const photoGalleryPanel = (
    <PhotoGalleryPanelForMap roomId={roomId} medias={medias} open={panel.open} onClose={panel.onClose} />
  );
  return { clusterConfig, photoGalleryPanel };
}
