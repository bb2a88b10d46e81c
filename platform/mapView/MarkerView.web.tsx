/*
 * Renders its children through a portal into an element of its own, which the layer from the
 * context puts on the map and takes away again.
 */
import { useContext, useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import type { MarkerViewProps } from './contract';
import { MarkerLayerContext } from './markerLayer';

export function MarkerView({ coordinates, centerOffset, zIndex = 0, children }: MarkerViewProps) {
  const addMarker = useContext(MarkerLayerContext);
  const [element] = useState(() => document.createElement('div'));
  // Taken apart so that a new object with the same numbers doesn't remove the marker and add it
  // again.
  const { latitude, longitude } = coordinates;
  useEffect(
    () => addMarker?.(element, { latitude, longitude }, zIndex),
    [addMarker, element, latitude, longitude, zIndex],
  );
  const shift = centerOffset ? `calc(-50% + ${centerOffset.x}px),calc(-50% + ${centerOffset.y}px)` : '-50%,-100%';
  element.style.cssText = `position:absolute;display:flex;transform:translate(${shift})`;
  return createPortal(children, element);
}
