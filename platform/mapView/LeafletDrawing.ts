/*
 * Keeps a drawing on a Leaflet map as a layer of its own while the component is mounted; React
 * itself renders nothing here.
 */
import L from 'leaflet';
import { useEffect } from 'react';
import type { Drawing } from './contract';
import { drawingColor } from './tiles';

/** The areas, lines and points of a drawing, in its own colours. */
export function LeafletDrawing({ map, drawing }: { map: L.Map; drawing: Drawing }): null {
  // Compares by identity: a new drawing object, even with equal contents, takes the layer off and
  // builds it again.
  useEffect(() => {
    const layer = L.geoJSON(drawing, {
      style: (feature) => ({
        color: feature?.properties.stroke ?? drawingColor,
        weight: feature?.properties['stroke-width'] ?? 2,
        opacity: feature?.properties['stroke-opacity'] ?? 1,
        fillColor: feature?.properties.fill ?? feature?.properties.stroke ?? drawingColor,
        fillOpacity: feature?.properties['fill-opacity'] ?? 0.3,
      }),
      // Leaflet would otherwise put its image marker on each point.
      pointToLayer: (_feature, latlng) => L.circleMarker(latlng, { radius: 5 }),
      interactive: false,
    });
    layer.addTo(map);
    return () => void layer.remove();
  }, [map, drawing]);
  return null;
}
