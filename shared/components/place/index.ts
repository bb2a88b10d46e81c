export { type CurrentGPSLocation, hasCurrentGPSLocation, useCurrentGPSLocation } from './useCurrentGPSLocation';
