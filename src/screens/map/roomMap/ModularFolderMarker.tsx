/*
 * Draws a record as a pin with its icon and colour, and its card as the tooltip. Title, icon and
 * colour are read from the store by the record's id, while the place and the schemaId come with
 * the element.
 */
import { useSelector } from 'react-redux';
import { BaseMarker, Marker, SimpleMarkerContent } from 'shared/components/map/markers';
import type { GeolocatedElement } from 'shared/components/map/view';
import { FolderCardTooltip } from 'shared/components/modular/card';
import type { ModularFolder } from 'shared/core/domain/record/types';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';

type ModularFolderMarkerProps = {
  geolocatedElement: GeolocatedElement<ModularFolder>;
  onMarkerAction: (folderId: string, schemaId: string) => void;
};

/** A record at its place. */
export function ModularFolderMarker({ geolocatedElement, onMarkerAction }: ModularFolderMarkerProps) {
  const { id, geolocation, ref } = geolocatedElement;
  const title = useSelector(ModularFolderSelectors.selectModularFolderTitle(id));
  // Only the icon gets a default here, an empty string; the colour is passed on as it comes.
  const { icon = '', color } = useSelector(ModularFolderSelectors.selectModularFolderIconAndColor(id));
  // The marker and its tooltip share this, so that both lead to the same record with the same
  // schemaId.
  const open = () => onMarkerAction(id, ref.schemaId);
  return (
    <Marker
      id={id}
      coordinates={geolocation.coords}
      accessibilityLabel={title}
      testID="ide2e-modularFolder-marker"
      onMarkerAction={open}
      renderContent={(flags) => (
        <BaseMarker
          {...flags}
          tooltipComponent={<FolderCardTooltip schemaId={ref.schemaId} modularFolderId={id} onPress={open} />}
        >
          <SimpleMarkerContent {...flags} icon={icon} defaultColor={color} />
        </BaseMarker>
      )}
    />
  );
}
