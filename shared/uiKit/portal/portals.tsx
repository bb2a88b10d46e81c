import {
  type ComponentType,
  type Context,
  createContext,
  Fragment,
  type ReactNode,
  use,
  useId,
  useLayoutEffect,
  useState,
  useSyncExternalStore,
} from 'react';
import { StyleSheet, View } from 'react-native';

export const DEFAULT_PORTAL_HOSTNAME = 'default';

type PortalEntry = { readonly key: string; readonly element: ReactNode };

export type PortalManagement = {
  /** Shows the element in the host of that name. Under a key that is there already it takes the old one's place. */
  addElement(element: ReactNode, key: string, hostname?: string): void;
  removeElement(key: string, hostname?: string): void;
};

type PortalStore = PortalManagement & {
  subscribe(listener: () => void): () => void;
  read(hostname: string): readonly PortalEntry[];
};

const noEntries: readonly PortalEntry[] = [];

function createPortalStore(): PortalStore {
  const hosts = new Map<string, readonly PortalEntry[]>();
  const listeners = new Set<() => void>();
  const read = (hostname: string) => hosts.get(hostname) ?? noEntries;
  const write = (hostname: string, entries: readonly PortalEntry[]) => {
    hosts.set(hostname, entries);
    for (const listener of listeners) listener();
  };
  return {
    read,
    subscribe(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    addElement(element, key, hostname = DEFAULT_PORTAL_HOSTNAME) {
      const entries = read(hostname);
      const isThere = entries.some((entry) => entry.key === key);
      const entry = { key, element };
      write(hostname, isThere ? entries.map((old) => (old.key === key ? entry : old)) : [...entries, entry]);
    },
    removeElement(key, hostname = DEFAULT_PORTAL_HOSTNAME) {
      const entries = read(hostname);
      if (entries.some((entry) => entry.key === key)) {
        write(
          hostname,
          entries.filter((entry) => entry.key !== key),
        );
      }
    },
  };
}

export const PortalManagementContext = createContext<PortalStore>(createPortalStore());

/** Carries what portals show to their hosts. The app has one, around everything. */
export function PortalProvider({ children }: { children: ReactNode }) {
  const [store] = useState(createPortalStore);
  return <PortalManagementContext value={store}>{children}</PortalManagementContext>;
}

/** The place where everything shows that portals send to this name. */
export function PortalHost({ hostname = DEFAULT_PORTAL_HOSTNAME }: { hostname?: string }) {
  const { subscribe, read } = use(PortalManagementContext);
  const getEntries = () => read(hostname);
  return useSyncExternalStore(subscribe, getEntries, getEntries).map(({ key, element }) => (
    <Fragment key={key}>{element}</Fragment>
  ));
}

export type PortalProps = {
  /** Name of the host that shows the content. */
  portalHostname?: string;
  /** Contexts whose values here count for the content too. */
  // biome-ignore lint/suspicious/noExplicitAny: contexts of any value
  portalForwardContext?: readonly Context<any>[];
};

/** Shows its children in a host elsewhere. They keep the contexts of that place, but for the forwarded ones. */
export function Portal({
  children,
  portalHostname,
  portalForwardContext = [],
}: PortalProps & { children?: ReactNode }) {
  const { addElement, removeElement } = use(PortalManagementContext);
  const key = useId();
  let content = children;
  for (const Forwarded of portalForwardContext) {
    const value = use(Forwarded);
    content = <Forwarded value={value}>{content}</Forwarded>;
  }
  // Before the frame is painted, so that the content comes with whatever else changed in this drawing.
  useLayoutEffect(() => addElement(content, key, portalHostname));
  useLayoutEffect(() => () => removeElement(key, portalHostname), [removeElement, key, portalHostname]);
  return null;
}

/** The component, drawn in the host that its `portalHostname` names. */
export function withPortal<Props extends object>(Component: ComponentType<Props>) {
  return function InPortal({ portalHostname, portalForwardContext, ...props }: Props & PortalProps) {
    return (
      <Portal portalHostname={portalHostname} portalForwardContext={portalForwardContext}>
        <Component {...(props as unknown as Props)} />
      </Portal>
    );
  };
}

/** Shows its children over the whole of the named host. */
export function AbsoluteFillPortal({ children, hostname }: { children?: ReactNode; hostname?: string }) {
  return (
    <Portal portalHostname={hostname}>
      <View style={StyleSheet.absoluteFill} pointerEvents="box-none">
        {children}
      </View>
    </Portal>
  );
}
