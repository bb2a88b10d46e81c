export { type CardColumns, getModularFolderCardHeight, hasCardDescription } from './cardHeight';
export { ModularFolderCard } from './ModularFolderCard';
export { ModularFolderCardDescription } from './ModularFolderCardDescription';
export { ModularFolderItem } from './ModularFolderItem';
export { ModularFolderLeftIcon } from './ModularFolderLeftIcon';
export { FolderCardTooltip, SimpleFolderCard } from './SimpleFolderCard';
