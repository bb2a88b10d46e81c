import { createListeners } from './listeners';

/** Told whenever a lasting connection to the back end breaks off: the first sign that the network may be gone. */
export const brokenConnections = createListeners();
