/*
 * Parses KML text and draws it from one source through three layers. The line layer has no filter,
 * so it draws the outlines of areas as well. An area without a fill takes its stroke's colour,
 * then `drawingColor`. All ids are built from `name`, so two drawings on one map need different
 * names.
 */
import { GeoJSONSource, Layer } from '@maplibre/maplibre-react-native';
import { useMemo } from 'react';
import { readKml } from './readKml';
import { drawingColor } from './tiles';

/** The areas, lines and points of a KML document, in its own colours. */
export function Drawing({ name, text }: { name: string; text: string }) {
  // Parsing waits for another text: a render with the same one hands the source the same object.
  const data = useMemo(() => readKml(text), [text]);
  return (
    <GeoJSONSource id={name} data={data}>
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
}
