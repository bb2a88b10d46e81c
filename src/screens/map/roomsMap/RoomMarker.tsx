/*
 * Draws a room as a pin with a dot in its colour, and its card as the tooltip. All of it comes
 * from the room card in the element, so a changed card shows only once its marker is built anew.
 */
import { BaseMarker, Marker, SimpleMarkerContent } from 'shared/components/map/markers';
import type { GeolocatedElement } from 'shared/components/map/view';
import { useRoomColor } from 'shared/components/roomCard';
import type { RoomCard } from 'shared/core/modules/roomCard';
import { RoomCardTooltip } from './SimpleRoomCard';

type RoomMarkerProps = { geolocatedElement: GeolocatedElement<RoomCard>; onMarkerAction: (roomId: string) => void };

/** A room at its place, in the colour of its status. */
export function RoomMarker({ geolocatedElement, onMarkerAction }: RoomMarkerProps) {
  const { id, geolocation, ref: roomCard } = geolocatedElement;
  const color = useRoomColor(roomCard);
  // The id of the element goes out as the roomId, so elements have to carry the id of their room.
  const open = () => onMarkerAction(id);
  return (
    <Marker
      id={id}
      coordinates={geolocation.coords}
      accessibilityLabel={roomCard.title}
      testID="ide2e-room-marker"
      onMarkerAction={open}
      renderContent={(flags) => (
        <BaseMarker {...flags} tooltipComponent={<RoomCardTooltip roomCard={roomCard} onPress={open} />}>
          <SimpleMarkerContent {...flags} icon="dot" defaultColor={color} />
        </BaseMarker>
      )}
    />
  );
}
