import { FetchProvider } from '@firebase/auth/internal';
import type { Auth, AuthError } from 'firebase/auth';
import { fetchWithin } from '../internal/fetchWithin';
import { completeSignIn, unlessGivenUp } from './attempts';

const requestLimitMs = 60_000;
/** All else that the app asks for waits for a new token. */
const renewalLimitMs = 10_000;

const isRenewal = (url: string) => url.includes('/token?');
const isLookup = (url: string) => url.includes('/accounts:lookup?');
const isSignUp = (url: string) => url.includes('/accounts:signUp?');

async function ask(url: string, init?: RequestInit): Promise<Response> {
  const response = await fetchWithin(isRenewal(url) ? renewalLimitMs : requestLimitMs, url, init);
  // The library takes the answer of a failing server for a refusal, and signs the user out.
  if (response.status >= 500) throw new TypeError(`The identity service failed: ${response.status}`);
  return response;
}

/** Whoever goes back may have mistyped the address. An account that stayed would be in the way of its owner. */
async function signUp(url: string, init?: RequestInit): Promise<Response> {
  const deleteAccount = async (answer: Response) => {
    const { idToken } = await answer.json();
    const request = { ...init, body: JSON.stringify({ idToken }) };
    if (idToken) await ask(url.replace('/accounts:signUp?', '/accounts:delete?'), request);
  };
  const answer = ask(url, init).then((response) => ({ response, copy: response.clone() }));
  const { response } = await unlessGivenUp(answer, ({ copy }) => void deleteAccount(copy).catch(console.error));
  return response;
}

/** The account may have been disabled or deleted since it was last used here. */
async function checkUser(auth: Auth): Promise<void> {
  const user = auth.currentUser;
  try {
    await user?.reload();
  } catch (error) {
    const isUnanswered = (error as AuthError).code === 'auth/network-request-failed';
    if (!isUnanswered && auth.currentUser === user) await auth.signOut();
  }
}

/**
 * The library asks after the account before it tells who is signed in. In a dead zone that takes long, with the app
 * behind its splash screen. So that one question isn't passed on, which makes the library go by what the device knows.
 * The account is checked once the app is there.
 */
export function installTransport(auth: Auth): void {
  let isStartCheckDue = true;
  auth.authStateReady().then(() => {
    isStartCheckDue = false;
    return checkUser(auth);
  }, console.error);
  auth.onAuthStateChanged((user) => {
    if (user) completeSignIn();
  });
  FetchProvider.initialize(async (input, init) => {
    const url = String(input);
    if (isStartCheckDue && (isRenewal(url) || isLookup(url))) {
      isStartCheckDue = false;
      throw new TypeError('The device knows who is signed in.');
    }
    if (isRenewal(url)) return ask(url, init);
    return isSignUp(url) ? signUp(url, init) : unlessGivenUp(ask(url, init));
  });
}
