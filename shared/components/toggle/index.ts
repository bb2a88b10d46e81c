export { LabelledToggle } from './LabelledToggle';
export { Toggle } from './Toggle';
export { ZSelectionListToggle } from './ZSelectionListToggle';
