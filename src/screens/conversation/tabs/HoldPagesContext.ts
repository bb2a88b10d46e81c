import { createContext } from 'react';

/** Keeps the page where it is, however the finger moves, until it's told to let go. */
export const HoldPagesContext = createContext<(isHeld: boolean) => void>(() => undefined);
