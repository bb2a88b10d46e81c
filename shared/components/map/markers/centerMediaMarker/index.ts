export { CenterMediaMarker } from './CenterMediaMarker';
