import type { RowOrder } from './contract';

/** Phones go by where things are on screen. */
export const rowOrder: RowOrder = { rowProps: {}, sortRows: () => {} };
