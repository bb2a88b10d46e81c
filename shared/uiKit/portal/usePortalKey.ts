import { useState } from 'react';

/** A name for what this component shows in a portal host, the same for its whole life. */
export const usePortalKey = (): string => useState(() => `${Date.now()}${Math.random().toString(36)}`)[0];
