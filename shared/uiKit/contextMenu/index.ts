export { addContextMenuListener, makeAnchorFromEvent, useContextMenuListener } from './anchors';
export { ImperativeActionContextMenu, type MenuAction } from './ImperativeActionContextMenu';
export { ContextMenu, ContextMenuProvider, ContextMenus, ContextMenuView } from './menus';
