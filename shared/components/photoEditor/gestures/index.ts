export { Gestures } from './Gestures';
