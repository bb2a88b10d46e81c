import { type ComponentType, type ReactNode, use, useCallback, useRef, useState } from 'react';
import type { GestureResponderEvent } from 'react-native';
import { PortalManagementContext, type PortalProps, usePortalKey } from '../portal';
import type { SheetHostProps } from './types';

/** What a sheet's body is given along with its own props. */
export type SheetControls = Omit<SheetHostProps, 'children'> & {
  /** While true, whatever asks the sheet to close is refused, but for a `close` that insists. */
  setPreventClose?: (isPrevented: boolean) => void;
};
type CloseOptions = { bypassPreventClose?: boolean };
type HostDefaults = Partial<Omit<SheetHostProps, 'open' | 'onClose' | 'onClosed' | 'children'>>;

/** Shows the sheet with these props over the first ones. A press handler may be `open` itself if no prop is missing. */
type Open<Props extends object, Given> =
  object extends Omit<Props, keyof Given>
    ? (props?: Partial<Props & SheetControls> | GestureResponderEvent) => void
    : (props: Omit<Props, keyof Given> & Partial<Props & SheetControls>) => void;

export type SheetComponent<Props extends object> = ComponentType<Props & SheetControls> & {
  /** The caller draws `element` where the sheet belongs. Given `open` and `onClose`, it holds the state itself. */
  use<Given extends Partial<Props & SheetControls> = Record<never, never>>(
    props?: Given,
  ): {
    isOpen: boolean;
    open: Open<Props, Given>;
    close: (options?: CloseOptions | GestureResponderEvent) => void;
    element: ReactNode;
  };
  /** For a sheet that outlives the component that opens it. */
  useOrphan<Given extends Partial<Props & SheetControls> = Record<never, never>>(
    props?: Given,
  ): { open: Open<Props, Given> };
  /** The same sheet with these settings for its host, in place of any it had. */
  withDefaults(defaults: HostDefaults): SheetComponent<Props>;
};

/** An absent value never takes another one's place. */
const definedOf = (props: object | undefined): object =>
  Object.fromEntries(Object.entries(props ?? {}).filter(([, value]) => value !== undefined));

/** `open` may be a press handler as it is: then it's given the event. */
const isPressEvent = (argument: object | undefined) => argument !== undefined && 'nativeEvent' in argument;

/** A sheet, whatever its own props are. */
type AnySheet = ComponentType<SheetControls>;

const draw = (Sheet: AnySheet, ...layers: readonly (object | undefined)[]) => (
  <Sheet {...(Object.assign({}, ...layers.map(definedOf)) as SheetControls)} />
);

function useClosing(isInitiallyOpen: boolean) {
  const [isOpen, setOpen] = useState(isInitiallyOpen);
  const isPrevented = useRef(false);
  const setPreventClose = useCallback((isPreventedNow: boolean) => {
    isPrevented.current = isPreventedNow;
  }, []);
  const close = useCallback((options: CloseOptions = {}) => {
    if (!isPrevented.current || options.bypassPreventClose) setOpen(false);
  }, []);
  return { isOpen, setOpen, close, setPreventClose };
}

function useSheet(Sheet: AnySheet, props?: object) {
  const { isOpen, setOpen, close, setPreventClose } = useClosing(false);
  const [openProps, setOpenProps] = useState<object>();
  const open = useCallback(
    (argument?: object) => {
      if (!isPressEvent(argument)) setOpenProps(argument);
      setOpen(true);
    },
    [setOpen],
  );
  const element = draw(Sheet, { open: isOpen, onClose: close }, props, openProps, { setPreventClose });
  return { isOpen, open, close, element };
}

type OrphanProps = { Sheet: AnySheet; props: object; onClosed: () => void };

function Orphan({ Sheet, props, onClosed }: OrphanProps) {
  const { isOpen, close, setPreventClose } = useClosing(true);
  return draw(Sheet, { open: isOpen, onClose: close, setPreventClose, onClosed }, props);
}

function useOrphanSheet(Sheet: AnySheet, props?: PortalProps) {
  const { addElement, removeElement } = use(PortalManagementContext);
  const key = usePortalKey();
  const count = useRef(0);
  const hostname = props?.portalHostname;
  const open = (argument?: object) => {
    const orphanProps = { ...definedOf(props), ...(isPressEvent(argument) ? undefined : definedOf(argument)) };
    count.current += 1;
    const ownCount = count.current;
    // One that is opened while the last is still on its way out takes its place, and must not go with it.
    const onClosed = () => {
      if (ownCount === count.current) removeElement(key, hostname);
    };
    addElement(<Orphan key={ownCount} Sheet={Sheet} props={orphanProps} onClosed={onClosed} />, key, hostname);
  };
  return { open };
}

type SheetPieces<Props extends object> = {
  Host: ComponentType<SheetHostProps>;
  Body: ComponentType<Props & SheetControls>;
  hostDefaults?: HostDefaults;
};

export function createSheet<Props extends object>(pieces: SheetPieces<Props>): SheetComponent<Props> {
  const { Host, Body, hostDefaults } = pieces;
  // biome-ignore lint/correctness/noComponentHookFactories: sheets are made once, when their module loads
  const Sheet = (props: Props & SheetControls) => (
    <Host {...hostDefaults} {...(definedOf(props) as SheetHostProps)}>
      <Body {...props} />
    </Host>
  );
  const AnySheet = Sheet as AnySheet;
  return Object.assign(Sheet, {
    use: (props?: object) => useSheet(AnySheet, props),
    useOrphan: (props?: object) => useOrphanSheet(AnySheet, props),
    withDefaults: (defaults: HostDefaults) => createSheet({ ...pieces, hostDefaults: defaults }),
  }) as unknown as SheetComponent<Props>;
}
