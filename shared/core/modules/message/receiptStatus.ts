/** Who of the other members has read up to a message of the user's. */
export const ReceiptStatus = { NONE: 0, ALL: 1, SOME: 2 } as const;
export type ReceiptStatus = (typeof ReceiptStatus)[keyof typeof ReceiptStatus];
