export { CENTER_HEADER_HEIGHT, CenterMarker } from './CenterMarker';
export { MapDisplayer, type MapDisplayerHandle, type MapDisplayerProps } from './MapDisplayer';
export { MapDisplayerCenteredOnCurrentLocation } from './MapDisplayerCenteredOnCurrentLocation';
export { OpacitySkeleton } from './OpacitySkeleton';
