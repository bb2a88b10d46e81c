import { IdentityError } from './identityError';

export const redirectAddress = `${location.origin}/signed-in.html`;

export async function sha256(text: string): Promise<string> {
  const digest = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(text));
  return Array.from(new Uint8Array(digest), (byte) => byte.toString(16).padStart(2, '0')).join('');
}

const closingCheckMs = 500;

/**
 * Resolves to the address that the provider sends the user back to: a page of the app's own, which hands it over.
 * The window opens before anything is waited for, since browsers only let a click open one.
 */
export async function openProviderPage(address: () => Promise<string>): Promise<string> {
  const page = window.open('', '_blank', 'popup,width=480,height=720');
  if (!page) throw new IdentityError('page-blocked', "The browser did not open the provider's page.");
  page.location.href = await address();
  return new Promise((resolve, reject) => {
    const stop = () => {
      clearInterval(timer);
      window.removeEventListener('message', receive);
    };
    const receive = ({ source, origin, data }: MessageEvent) => {
      if (source !== page || origin !== location.origin || typeof data?.signedIn !== 'string') return;
      stop();
      page.close();
      resolve(data.signedIn);
    };
    const timer = setInterval(() => {
      if (!page.closed) return;
      stop();
      reject(new IdentityError('cancelled', "The provider's page was left."));
    }, closingCheckMs);
    window.addEventListener('message', receive);
  });
}
