/*
 * Shows the messenger in the browser that expo-web-browser opens over the app.
 */
import { openBrowserAsync } from 'expo-web-browser';
import { createMessengerAddress, type Opening } from './messengerAddress';

export async function openMessenger(opening: Opening): Promise<void> {
  await openBrowserAsync(createMessengerAddress(opening));
}
