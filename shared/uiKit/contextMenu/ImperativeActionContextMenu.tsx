import { type Ref, useImperativeHandle, useState } from 'react';
import { isNative } from 'shared/core/runtime/isNative';
import { ActionSheetContent, ActionSheetHost, ActionSheetItem, type ActionSheetItemProps } from '../actionSheet';
import { useBooleanState } from '../hooks';
import type { VirtualAnchor } from './anchors';

/** A row of a menu. The key tells it from the others where its position doesn't. */
export type MenuAction = ActionSheetItemProps & { key?: string };

export type ContextMenuHandle = {
  /** Shows the actions, on a wide screen at the anchor. Who opens it owns the menu until somebody else does. */
  openWith(ownerId: string, actions: readonly MenuAction[], anchor?: VirtualAnchor): void;
  /** Replaces the actions, if the menu is still the caller's. */
  updateState(ownerId: string, actions: readonly MenuAction[]): void;
};

type MenuState = { ownerId?: string; actions: readonly MenuAction[]; anchor?: VirtualAnchor };

/** A menu of actions that is opened by code, with whatever actions the occasion has. */
export function ImperativeActionContextMenu({ ref }: { ref?: Ref<ContextMenuHandle> }) {
  const [isOpen, open, close] = useBooleanState();
  const [{ actions, anchor }, setMenu] = useState<MenuState>({ actions: [] });
  useImperativeHandle(
    ref,
    () => ({
      openWith(ownerId, nextActions, nextAnchor) {
        if (!isNative() && !nextAnchor) {
          console.error("You can't open the contextMenu without a virtualElement on the web");
          return;
        }
        setMenu({ ownerId, actions: nextActions, anchor: nextAnchor });
        open();
      },
      updateState: (ownerId, nextActions) =>
        setMenu((menu) => (menu.ownerId === ownerId ? { ...menu, actions: nextActions } : menu)),
    }),
    [open],
  );
  return (
    <ActionSheetHost open={isOpen} onClose={close} anchor={{ current: anchor }} withoutBackdrop>
      <ActionSheetContent>
        {actions.map(({ key, ...action }, index) => (
          <ActionSheetItem
            key={key ?? index}
            {...action}
            onClick={() => {
              action.onClick();
              // Once more, for the actions that keep other menus open.
              close();
            }}
          />
        ))}
      </ActionSheetContent>
    </ActionSheetHost>
  );
}
