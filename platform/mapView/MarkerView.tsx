/*
 * Holds a view to its coordinates on the phone's map, by its middle when an offset is given,
 * otherwise by its lower edge.
 */
import { Marker } from '@maplibre/maplibre-react-native';
import type { MarkerViewProps } from './contract';

export const MarkerView = ({ coordinates, centerOffset, zIndex, children }: MarkerViewProps) => (
  <Marker
    lngLat={[coordinates.longitude, coordinates.latitude]}
    anchor={centerOffset ? 'center' : 'bottom'}
    offset={centerOffset && [centerOffset.x, centerOffset.y]}
    style={{ zIndex }}
  >
    {children}
  </Marker>
);
