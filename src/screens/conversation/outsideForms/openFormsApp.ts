/*
 * Opens a link into another app and, if that fails, offers a search for the app in the platform's
 * store.
 */
import { device } from 'platform/device';
import { links } from 'platform/links';
import { newConfirmationAlert } from 'shared/components/confirmationAlert';
import { i18n } from 'shared/core/localisation';

function offerToInstall(appName: string): void {
  // The name goes into a query, so "Kizeo Forms" has to become "Kizeo%20Forms".
  const name = encodeURIComponent(appName);
  const storePage =
    device.operatingSystem === 'ios'
      ? `https://apps.apple.com/search?term=${name}`
      : `https://play.google.com/store/search?c=apps&q=${name}`;
  newConfirmationAlert({
    title: i18n.t('needExternalAppDialog.title', { appName }),
    confirmText: i18n.t('needExternalAppDialog.action'),
    style: 'default',
    onConfirm: () => void links.open(storePage).catch(console.error),
  });
}

/** Tells whether the app has opened. Where it isn't installed, it's offered. */
export async function openFormsApp(appName: string, link: string): Promise<boolean> {
  // Any rejection counts as a missing app. The `await` is needed for it to be caught here, and
  // `false` is returned without waiting for the user's answer.
  try {
    await links.open(link);
    return true;
  } catch {
    offerToInstall(appName);
    return false;
  }
}
