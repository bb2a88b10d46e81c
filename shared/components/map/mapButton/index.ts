export { MapButtonContainer } from './MapButtonContainer';
export type { MapContext } from './types';
