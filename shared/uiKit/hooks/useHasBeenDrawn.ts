import { useDeferredValue } from 'react';

/** For what a component can do without in its first frame. At the start of the app the rooms don't wait for it. */
export const useHasBeenDrawn = () => useDeferredValue(true, false);
