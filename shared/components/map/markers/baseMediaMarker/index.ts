export { BaseMediaMarker } from './BaseMediaMarker';
