/*
 * Puts a photo on the map as its own thumbnail. A press hands on the id of the message that holds
 * the photo, not the id of the marker.
 */
import { useTranslation } from 'react-i18next';
import { BaseMediaMarker, Marker } from 'shared/components/map/markers';
import type { GeolocatedElement } from 'shared/components/map/view';
import type { MiniImage } from 'shared/core/domain/miniMedia';

type MiniMediaMarkerProps = {
  geolocatedElement: GeolocatedElement<MiniImage>;
  onMarkerAction: (messageId: string) => void;
};

/** A photo where it was taken. */
export function MiniMediaMarker({ geolocatedElement, onMarkerAction }: MiniMediaMarkerProps) {
  const { t } = useTranslation();
  const { id, geolocation, ref } = geolocatedElement;
  // Without an address for its preview the photo draws nothing at all. The check stands after
  // useTranslation, because hooks have to run in each render.
  if (!ref.preview.downloadUrl) return null;
  return (
    <Marker
      id={id}
      coordinates={geolocation.coords}
      accessibilityLabel={t('openMedia')}
      testID="ide2e-modularFolder-marker"
      preventSelection
      forceMarkerActionAndroid
      onMarkerAction={() => onMarkerAction(ref.messageId)}
      renderContent={(flags) => <BaseMediaMarker {...flags} thumbnailUrl={ref.preview.downloadUrl} />}
    />
  );
}
