import type { Callable } from './types';

/**
 * Infers the payload's type from its schema, and that of `prepared` from what `prepare` resolves with. The table then
 * holds all calls alike: each is only ever given what its own schema let through.
 */
export const callable = <Payload, Prepared = undefined>(definition: Callable<Payload, Prepared>): Callable =>
  definition as unknown as Callable;
