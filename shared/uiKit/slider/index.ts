export { Slider } from './Slider';
export { usePossiblySharedValue } from './usePossiblySharedValue';
