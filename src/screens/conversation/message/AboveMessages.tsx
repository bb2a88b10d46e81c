import { createContext, Fragment, type ReactElement, type ReactNode, useCallback, useContext, useState } from 'react';

const AboveMessagesContext = createContext<(element: ReactElement) => void>(() => {});

/**
 * Takes what a message opens above the list. In the message itself it would be gone as soon as enough new messages push
 * that one out of sight, with all that somebody was doing there.
 */
export const useShowAboveMessages = () => useContext(AboveMessagesContext);

export function AboveMessages({ children }: { children: ReactNode }) {
  const [shown, setShown] = useState<{ count: number; element?: ReactElement }>({ count: 0 });
  const show = useCallback((element: ReactElement) => setShown(({ count }) => ({ count: count + 1, element })), []);
  return (
    <AboveMessagesContext value={show}>
      {children}
      <Fragment key={shown.count}>{shown.element}</Fragment>
    </AboveMessagesContext>
  );
}
