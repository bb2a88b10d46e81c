/*
 * Opens the messenger in a small window of its own, or throws.
 */
import { createMessengerAddress, type Opening } from './messengerAddress';

export async function openMessenger(opening: Opening): Promise<void> {
  const page = window.open(createMessengerAddress(opening), '_blank', 'popup,width=420,height=640');
  if (!page) throw new Error('The browser did not open the messenger.');
  // With "noopener" among the features, window.open would return null even on success.
  page.opener = null;
}
