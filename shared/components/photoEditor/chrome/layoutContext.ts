import { createContext, type ReactNode, useContext, useEffect, useMemo, useState } from 'react';

type Layout = {
  /** In place of the editor's own buttons. */
  header?: ReactNode;
  setHeader(header: ReactNode): void;
  showFooter: boolean;
  setShowFooter(isShown: boolean): void;
};

/** How a tool changes what is around the canvas while it needs the whole attention. */
export const LayoutContext = createContext<Layout>({ setHeader() {}, showFooter: true, setShowFooter() {} });

export function useLayoutContext(): Layout {
  const [header, setHeader] = useState<ReactNode>();
  const [showFooter, setShowFooter] = useState(true);
  return useMemo(() => ({ header, setHeader, showFooter, setShowFooter }), [header, showFooter]);
}

/** Each other `header` is set anew, so it should stay the same element for as long as it looks the same. */
export function useCustomToolHeader(header: ReactNode, active: boolean): void {
  const { setHeader } = useContext(LayoutContext);
  useEffect(() => {
    if (!active) return;
    setHeader(header);
    return () => setHeader(undefined);
  }, [header, active, setHeader]);
}

export function useHideFooter(hidden: boolean): void {
  const { setShowFooter } = useContext(LayoutContext);
  useEffect(() => {
    setShowFooter(!hidden);
    return () => setShowFooter(true);
  }, [hidden, setShowFooter]);
}
