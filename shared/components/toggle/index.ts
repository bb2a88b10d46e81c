export { LabelledToggle } from './LabelledToggle';
export { Toggle } from './Toggle';
