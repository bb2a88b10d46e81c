/*
 * Writes on beforeunload, whose cancelling makes the browser ask, until the returned function
 * takes the listener away.
 */
import type { holdPage as hold } from './holdPage';

export const holdPage: typeof hold = (write) => {
  const askToStay = (event: BeforeUnloadEvent) => {
    if (write()) event.preventDefault();
  };
  window.addEventListener('beforeunload', askToStay);
  return () => window.removeEventListener('beforeunload', askToStay);
};
