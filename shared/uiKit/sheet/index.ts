export { useAnimationContext } from './animationContext';
export { BOTTOM_SHEET_ANIMATION_DURATION, SheetScrollView } from './bottom';
export { createSheet, type SheetComponent, type SheetControls } from './createSheet';
export { Sheet } from './Sheet';
export type { SheetHostProps, SheetParts } from './types';
