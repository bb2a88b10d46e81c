export { ExpandableColorPicker } from './ExpandableColorPicker';
export { FileDropperPicker } from './FileDropperPicker';
export { ItemSelector } from './ItemSelector';
export { SimpleOptionButton, SimpleOptionListSheet, SimpleOptionListSheetComposition } from './SimpleOptionList';
