import { GeoJSONSource, Layer } from '@maplibre/maplibre-react-native';
import { memo } from 'react';
import type { Drawing } from './contract';
import { drawingColor } from './tiles';

/**
 * The areas, lines and points of a drawing, in its own colours. The library writes the whole drawing out for the phone's
 * own view whenever this is drawn, which the map does after each move.
 */
export const DrawingLayers = memo(function DrawingLayers({ name, drawing }: { name: string; drawing: Drawing }) {
  return (
    <GeoJSONSource id={name} data={drawing}>
      <Layer
        id={`${name}-areas`}
        type="fill"
        filter={['==', ['geometry-type'], 'Polygon']}
        paint={{
          'fill-color': ['coalesce', ['get', 'fill'], ['get', 'stroke'], drawingColor],
          'fill-opacity': ['coalesce', ['get', 'fill-opacity'], 0.3],
        }}
      />
      <Layer
        id={`${name}-lines`}
        type="line"
        paint={{
          'line-color': ['coalesce', ['get', 'stroke'], drawingColor],
          'line-width': ['coalesce', ['get', 'stroke-width'], 2],
          'line-opacity': ['coalesce', ['get', 'stroke-opacity'], 1],
        }}
      />
      <Layer
        id={`${name}-points`}
        type="circle"
        filter={['==', ['geometry-type'], 'Point']}
        paint={{ 'circle-radius': 5, 'circle-color': drawingColor }}
      />
    </GeoJSONSource>
  );
});
