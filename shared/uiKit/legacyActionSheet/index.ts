export { ActionSheetLayoutContent, ActionSheetTitle } from './ActionSheetLayoutContent';
export {
  ActionSheetOption,
  ActionSheetOptionGroup,
  type ActionSheetOptionRecord,
  SafeActionSheetContent,
} from './ActionSheetOptionGroup';
export { DEFAULT_ACTION_SHEET_OPEN_TIME, FreeActionSheet } from './FreeActionSheet';
export { LegacyActionSheet } from './LegacyActionSheet';
