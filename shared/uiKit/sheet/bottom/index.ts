/*
 * Gathers the bottom sheet's host, paper and parts into one object of the shared `SheetDefinition`
 * shape, and passes on the scroll view and the duration for use outside this folder.
 */
import type { SheetDefinition } from '../types';
import { BottomSheetHost } from './BottomSheetHost';
import { BottomSheetPaper } from './BottomSheetPaper';
import {
  BottomSheetContent,
  BottomSheetFooter,
  BottomSheetGrowingContent,
  BottomSheetHeader,
} from './BottomSheetParts';

export { BOTTOM_SHEET_ANIMATION_DURATION } from './constants';
export { SheetScrollView } from './SheetScrollView';

export const bottomSheetDefinition: SheetDefinition = {
  Host: BottomSheetHost,
  Paper: BottomSheetPaper,
  Header: BottomSheetHeader,
  Content: BottomSheetContent,
  GrowingContent: BottomSheetGrowingContent,
  Footer: BottomSheetFooter,
};
