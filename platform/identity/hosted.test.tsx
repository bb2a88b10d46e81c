/*
 * Drives the two sign-ins that need a hosted page through the real identity code and library, with
 * only the network, the storage and the web view replaced. `fetch` answers from a table and
 * records what was asked; the web view hands its props to `mockPage`, through which a test plays
 * the page's navigation. Each test starts an attempt, leads the page to its end and then checks
 * the outcome and the recorded requests.
 */
import { act, render } from '@testing-library/react-native';
import type { WebViewProps } from 'react-native-webview';
import { fetch } from '../internal/fetch';

// Of all the library only this file can't be read here. It has nothing to say.
jest.mock('../../node_modules/@firebase/util/dist/postinstall.mjs', () => ({ getDefaultsFromPostinstall() {} }));
jest.mock('@react-native-async-storage/async-storage', () =>
  require('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);
jest.mock('../internal/fetch', () => ({ fetch: jest.fn() }));
jest.mock('react-native-webview', () => ({
  WebView(props: WebViewProps) {
    mockPage = props;
    return null;
  },
}));
/**
 * The name has to begin with `mock`, or Jest refuses its use inside the factory above, which it
 * lifts to the top.
 */
let mockPage: WebViewProps;

/**
 * Shaped like a JWT, with only the middle part filled: the library reads the times from there and
 * does not check the signature.
 */
const idToken = ['', btoa(JSON.stringify({ exp: 2e9, iat: 1e9 })), ''].join('.');
const signedIn = { localId: 'ann', idToken, refreshToken: 'r', expiresIn: '3600' };
/** What the hosted service answers, by operation. */
const answers: Readonly<Record<string, object>> = {
  'v2/recaptchaConfig': {},
  'v1/recaptchaParams': { recaptchaSiteKey: 'site key' },
  'v1/accounts:sendVerificationCode': { sessionInfo: 'sms' },
  'v1/accounts:createAuthUri': { authUri: 'https://acme.example/login', sessionId: 'session' },
  'v1/accounts:signInWithIdp': { ...signedIn, providerId: 'oidc.acme' },
  'v1/accounts:lookup': { users: [{ localId: 'ann', email: 'ann@acme.example' }] },
};
/**
 * Holds the last body for each operation; a repeated request replaces the earlier one.
 */
const requests = new Map<string, unknown>();
jest.mocked(fetch).mockImplementation(async (url, init) => {
  // Drops the host and the query, so that what is left, such as `v1/accounts:lookup`, is a key of
  // `answers`.
  const [operation = ''] = String(url).replace('https://identitytoolkit.googleapis.com/', '').split('?');
  requests.set(operation, init?.body && JSON.parse(String(init.body)));
  return new Response(JSON.stringify(answers[operation])) as never;
});

process.env.EXPO_PUBLIC_FIREBASE_API_KEY = 'key';
process.env.EXPO_PUBLIC_FIREBASE_AUTH_DOMAIN = 'zelfor.example';
/**
 * Loaded by a call, since an import would run before the lines above have set the environment.
 */
const { identity } = jest.requireActual<typeof import('.')>('.');
const { HostedPages } = require('./hostedPages') as typeof import('./hostedPages');

/** Waits for the page that the attempt opens. */
async function open(attempt: () => Promise<unknown>) {
  const outcome = attempt();
  // Keeps an early rejection from counting as unhandled; the test still meets it when it awaits
  // `outcome`.
  outcome.catch(() => {});
  // Leaves time for the requests that come before the page, and for the page to render.
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  const leadTo = (url: string) => act(async () => mockPage.onShouldStartLoadWithRequest?.({ url } as never));
  return { outcome, leadTo };
}

// An attempt waits for its page to end, so the place that shows pages has to be mounted first.
beforeEach(() => render(<HostedPages />));

test('a text message is sent once the captcha has been passed', async () => {
  const { outcome, leadTo } = await open(() => identity.sendPhoneCode('+447700900123'));
  expect(mockPage.source).toEqual({ html: expect.stringContaining('"site key"'), baseUrl: 'https://zelfor.example' });
  await leadTo('https://zelfor.example/verified?token=pro%2Fof');
  expect(await outcome).toMatchObject({ verificationId: 'sms' });
  expect(requests.get('v1/accounts:sendVerificationCode')).toMatchObject({
    phoneNumber: '+447700900123',
    recaptchaToken: 'pro/of',
  });
});

test("a company's provider answers to the hosted service", async () => {
  const { outcome, leadTo } = await open(() =>
    identity.signInWithOpenIdConnect('oidc.acme', { loginHint: 'ann@acme.example', offlineAccess: true }),
  );
  const continueUri = 'https://zelfor.example/__/auth/handler';
  expect(requests.get('v1/accounts:createAuthUri')).toEqual({
    providerId: 'oidc.acme',
    continueUri,
    oauthScope: 'offline_access',
    customParameter: { login_hint: 'ann@acme.example' },
  });
  expect(mockPage.source).toEqual({ uri: 'https://acme.example/login' });
  // This address does not begin with `continueUri`, so the page stays open and the attempt goes on
  // waiting; the next one ends it.
  await leadTo('https://acme.example/password');
  await leadTo(`${continueUri}?state=s&code=c`);
  expect(await outcome).toMatchObject({ uid: 'ann', email: 'ann@acme.example' });
  expect(requests.get('v1/accounts:signInWithIdp')).toMatchObject({
    requestUri: `${continueUri}?state=s&code=c`,
    sessionId: 'session',
  });
});
