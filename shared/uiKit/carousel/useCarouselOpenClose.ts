import { useCallback, useEffect, useState } from 'react';

/**
 * Lets a carousel close before the store says so: the sheet around it first ends its animation, and only then is the
 * wish to show it taken back.
 */
export function useCarouselOpenClose(shouldOpen = false) {
  const [isClosed, setIsClosed] = useState(false);
  const onClose = useCallback(() => setIsClosed(true), []);
  useEffect(() => {
    if (!shouldOpen) setIsClosed(false);
  }, [shouldOpen]);
  return { open: shouldOpen && !isClosed, onClose };
}
