export { ActionSheet, ActionSheetHost } from './ActionSheet';
export { ActionSheetContent, ActionSheetItem, type ActionSheetItemProps } from './ActionSheetParts';
export { ActionSheetDefinition } from './definition';
