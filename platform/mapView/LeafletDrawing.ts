import L from 'leaflet';
import { useEffect } from 'react';
import { readKml } from './readKml';
import { drawingColor } from './tiles';

/** The areas, lines and points of a KML document, in its own colours. */
export function LeafletDrawing({ map, text }: { map: L.Map; text: string }): null {
  useEffect(() => {
    const layer = L.geoJSON(readKml(text), {
      style: (feature) => ({
        color: feature?.properties.stroke ?? drawingColor,
        weight: feature?.properties['stroke-width'] ?? 2,
        opacity: feature?.properties['stroke-opacity'] ?? 1,
        fillColor: feature?.properties.fill ?? feature?.properties.stroke ?? drawingColor,
        fillOpacity: feature?.properties['fill-opacity'] ?? 0.3,
      }),
      pointToLayer: (_feature, latlng) => L.circleMarker(latlng, { radius: 5 }),
      interactive: false,
    });
    layer.addTo(map);
    return () => void layer.remove();
  }, [map, text]);
  return null;
}
