export { ActionSheet, ActionSheetHost } from './ActionSheet';
export {
  ActionSheetContent,
  ActionSheetGroup,
  ActionSheetItem,
  type ActionSheetItemProps,
  ActionSheetSeparator,
} from './ActionSheetParts';
export { ActionSheetDefinition } from './definition';
