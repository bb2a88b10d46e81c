import type { ReactNode } from 'react';

/** Adds nothing to its children. Stands where other versions of the app have a wrapper. */
export const Identity = ({ children }: { children?: ReactNode }) => children ?? null;
