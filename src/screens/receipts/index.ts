/*
 * Ties the name of the receipt route to its params, and the same name to its screen.
 */
import type { ScreenRecords } from 'src/navigation';
import { type ReceiptAcknowledgementParams, ReceiptAcknowledgementScreen } from './ReceiptAcknowledgementScreen';

export type ReceiptRoutes = { ReceiptAcknowledgement: ReceiptAcknowledgementParams };
export const receiptScreens: ScreenRecords<ReceiptRoutes> = { ReceiptAcknowledgement: ReceiptAcknowledgementScreen };
