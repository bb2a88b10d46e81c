import {
  createContext,
  type ReactNode,
  type Ref,
  type RefObject,
  use,
  useCallback,
  useId,
  useImperativeHandle,
  useRef,
} from 'react';
import { View } from 'react-native';
import { useLatest, useUpdate, useVoidOnPress } from '../hooks';
import { Sheet, type SheetHostProps } from '../sheet';
import { type AnchorHandler, type AnchorRef, useContextMenuListener, type VirtualAnchor } from './anchors';
import { type ContextMenuHandle, ImperativeActionContextMenu, type MenuAction } from './ImperativeActionContextMenu';

type MenuRef = RefObject<ContextMenuHandle | null>;
const ContextMenuContext = createContext<MenuRef>({ current: null });

/** Holds the one menu that the whole app shares. */
export function ContextMenuProvider({ children }: { children?: ReactNode }) {
  const menu = useRef<ContextMenuHandle>(null);
  return (
    <ContextMenuContext value={menu}>
      {children}
      <ImperativeActionContextMenu ref={menu} />
    </ContextMenuContext>
  );
}

type ContextMenuOptions = {
  data: readonly MenuAction[];
  /** What answers right clicks, where there are any. */
  contextAnchor?: AnchorRef;
};

function useMenu(menu: MenuRef, { data, contextAnchor }: ContextMenuOptions): { open: () => void } {
  const ownerId = useId();
  const latestData = useLatest(data);
  const openAt = useCallback(
    (anchor?: VirtualAnchor) => menu.current?.openWith(ownerId, latestData.current, anchor),
    [menu, ownerId, latestData],
  );
  useContextMenuListener(contextAnchor, openAt);
  // An open menu follows the screen: a download that starts shows it at once.
  useUpdate(() => menu.current?.updateState(ownerId, data), [data]);
  // A press handler may be `open` itself: its event is no place.
  return { open: useVoidOnPress(openAt) };
}

/** The app's shared menu, with the caller's actions. */
const useGlobalActionContextMenu = (options: ContextMenuOptions) => useMenu(use(ContextMenuContext), options);

/** A menu of the caller's own, who must draw `ActionContextMenu`. */
function useLocalActionContextMenu(options: ContextMenuOptions) {
  const menu = useRef<ContextMenuHandle>(null);
  const ActionContextMenu = useCallback(() => <ImperativeActionContextMenu ref={menu} />, []);
  return { ActionContextMenu, ...useMenu(menu, options) };
}

/** Lets a right click open an ordinary action sheet. */
const useGlobalActionContextMenuFromActionSheet = (anchor: AnchorRef, open: AnchorHandler): void =>
  useContextMenuListener(anchor, open);

export const ContextMenus = {
  useGlobal: useGlobalActionContextMenu,
  useLocal: useLocalActionContextMenu,
  useFromActionSheet: useGlobalActionContextMenuFromActionSheet,
} as const;

type ContextMenuViewProps = { data: readonly MenuAction[]; children?: ReactNode; ref?: Ref<{ open(): void }> };

/** Gives its children a menu, which the handle opens. */
export function ContextMenuView({ data, children, ref }: ContextMenuViewProps) {
  const contextAnchor = useRef<View>(null);
  const { ActionContextMenu, open } = useLocalActionContextMenu({ data, contextAnchor });
  useImperativeHandle(ref, () => ({ open }), [open]);
  return (
    <View ref={contextAnchor}>
      {children}
      <ActionContextMenu />
    </View>
  );
}

const ContextMenuSheetDefinition = Sheet({ native: 'bottom', web: 'anchored' });

type ContextMenuProps = Pick<SheetHostProps, 'onClose' | 'placement' | 'withoutBackdrop' | 'children'> & {
  isOpen: boolean;
};

/** A menu whose content and state are the owner's. */
export const ContextMenu = ({ isOpen, ...props }: ContextMenuProps) => (
  <ContextMenuSheetDefinition.Host {...props} open={isOpen} />
);
