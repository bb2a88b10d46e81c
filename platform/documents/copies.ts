import type { copies as browserCopies } from './copies.web';

/** A phone opens its database at once, and needs none. */
export const copies: typeof browserCopies = { claim() {}, read: () => undefined, keep() {} };
