/*
 * Takes people through the ways into the app: a code by text message, an address with a password,
 * and a company's own sign-in, each also with mistakes, lost answers and late ones. A hook creates
 * one workspace with Ann in it, and the tests add the account that they need. Codes, mails and
 * events are read back from what the back end has sent. Failures are made by intercepting
 * requests, mostly for a single time, so that a repeated try meets a working service. The last
 * tests cover special surroundings and the scripts that are delivered.
 */
import type { BrowserContext, Page, Route } from '@playwright/test';
import type { BackEnd } from '../testing/backEnd';
import { expect, test } from './support/app';
import { button, field } from './support/page';

const home = (page: Page) => button(page, 'Menu');

async function readCode(backEnd: BackEnd): Promise<string> {
  // The newest message stands first, so after a resend this gives the later code. Without any
  // message the result is an empty string.
  const [message] = await backEnd.sent('sms');
  return /\d{6}/.exec(message?.text ?? '')?.[0] ?? '';
}
/**
 * Gives a code of the right length that is sure to differ: 123456 becomes 000000, and 000000
 * becomes 000001.
 */
const makeWrong = (code: string) => (code === '000000' ? '000001' : '000000');

async function start(page: Page): Promise<void> {
  await page.goto('/');
  await button(page, 'Start').tap();
}

/** Fills in the page of the company that the app opens, and closes with it. */
async function answerProvider(context: BrowserContext, open: () => Promise<void>, email: string): Promise<void> {
  // Waiting and opening start together. If the wait began only after open() was done, the new page
  // could already have been missed.
  const [provider] = await Promise.all([context.waitForEvent('page'), open()]);
  await provider.getByLabel('E-mail address').fill(email);
  // The click may close the page at once, so the wait for that has to be running already.
  await Promise.all([provider.waitForEvent('close'), provider.getByRole('button', { name: 'Continue' }).click()]);
}

test.beforeEach(async ({ make }) => {
  await make(({ makePool, makeUser }) => {
    makePool({ id: 'acme', name: 'Acme Builders' });
    makeUser({ id: 'ann', pools: { acme: 'owner' } });
  });
});

test.describe('a phone from Belgium', () => {
  test.use({ locale: 'fr-BE' });

  test('signs in with the code of the last message, and is remembered', async ({ page, backEnd }) => {
    await backEnd.createAccount({ userId: 'ann', phoneNumber: '+32470123456' });
    // The language of the workspace outlasts the sign-out.
    await backEnd.write('pools/acme', { ...(await backEnd.read('pools/acme')), language: 'fr-FR' });
    await page.goto('/');
    await button(page, 'C’est parti').tap();
    const next = button(page, 'Suivant');
    // The prefix comes from the phone's region, the BE in its locale, and not from anything typed.
    await expect(field(page, 'Pays')).toHaveValue('+32');
    await expect(next).toBeDisabled();
    // Typed key by key, so that the field groups the digits as it would under a finger.
    await field(page, 'Numéro de téléphone').pressSequentially('0470123456');
    await expect(field(page, 'Numéro de téléphone')).toHaveValue('0470 12 34 56');
    await next.tap();

    await expect(page.getByText('Envoyé au +32 470 12 34 56')).toBeVisible();
    const firstCode = await readCode(backEnd);
    await field(page, 'Code de vérification').fill(makeWrong(firstCode));
    await page.keyboard.press('Enter');
    await expect(page.getByText('Ce code n’est pas le bon. Réessayez.')).toBeVisible();
    await expect(field(page, 'Code de vérification')).toHaveValue('');
    await expect(field(page, 'Code de vérification')).toBeFocused();

    await page.getByRole('link', { name: 'Renvoyer le code' }).tap();
    // Until the second message is out, readCode would still return the first code.
    await expect.poll(async () => (await backEnd.sent('sms')).length).toBe(2);
    // Nobody is asked for a code while the message is on its way.
    await expect(page.getByRole('progressbar')).toBeHidden();
    await field(page, 'Code de vérification').fill(await readCode(backEnd));
    await page.keyboard.press('Enter');
    await expect(home(page)).toBeVisible();
    const readResults = async () =>
      (await backEnd.sent('event')).map(({ name }) => name).filter((name) => /^User Sign/.test(name));
    // Events come newest first as well: the right code succeeded after the wrong one had failed.
    await expect.poll(readResults).toEqual(['User Sign In Success', 'User Sign In Failure']);
    // Codes must not leak into the events, not even one that has been replaced.
    expect(JSON.stringify(await backEnd.sent('event'))).not.toContain(firstCode);

    // Nobody is signed out by a link that signs nobody in.
    await page.goto('/auth?token=none');
    await expect(page.getByText('Ce lien ne marche plus')).toBeVisible();
    await home(page).tap();
    await button(page, 'Se déconnecter').tap();
    await page.getByRole('alertdialog').getByRole('button', { name: 'Se déconnecter' }).tap();
    await button(page, 'C’est parti').tap();
    // Signing out leaves a hint at the number, its last four digits, and the French of the
    // workspace.
    await expect(page.getByText('Dernière connexion : ******3456')).toBeVisible();
  });
});

test('an address and its password, forgotten where there is no network', async ({ page, context, backEnd }) => {
  await backEnd.createAccount({ userId: 'ann', email: 'ann@acme.example', password: 'secret1' });
  await start(page);
  await page.getByRole('link', { name: 'Use my email address' }).tap();
  await field(page, 'Email Address').pressSequentially(' Ann@Acme.exam');
  // The leading space goes and capitals become small while typing is still under way, and the next
  // letters have to land at the end.
  await expect(field(page, 'Email Address')).toHaveValue('ann@acme.exam');
  await field(page, 'Email Address').pressSequentially('ple');
  await page.keyboard.press('Enter');

  await expect(page.getByText('Enter the password attached to the email ann@acme.example')).toBeVisible();
  await field(page, 'Password').fill('secret2');
  await button(page, 'Log in').tap();
  await expect(page.getByText('Woops! The password seems to be the wrong one')).toBeVisible();

  await context.setOffline(true);
  // Tap and check are repeated together until the message is caught, as a single tap may come too
  // early or its message be missed.
  await expect(async () => {
    await page.getByRole('link', { name: 'Forgotten password' }).tap();
    await expect(page.getByText('Action not possible')).toBeVisible({ timeout: 500 });
  }).toPass();
  await context.setOffline(false);
  // Only the first request is dropped, so the loop after the next one can reach the back end.
  await page.route('**/accounts:sendOobCode*', (route) => route.abort(), { times: 1 });
  await expect(async () => {
    await page.getByRole('link', { name: 'Forgotten password' }).tap();
    await expect(page.getByText('Internal error, please try again later')).toBeVisible({ timeout: 2000 });
  }).toPass();
  await expect(async () => {
    await page.getByRole('link', { name: 'Forgotten password' }).tap();
    await expect(page.getByText('Check your emails!')).toBeVisible({ timeout: 2000 });
  }).toPass();
  // The array has to match in length too, so neither the offline try nor the dropped one led to a
  // mail.
  expect(await backEnd.sent('mail')).toMatchObject([{ to: 'ann@acme.example' }]);

  await button(page, 'Back').last().tap();
  await button(page, 'Show').tap();
  // The password typed before the detour is still in the field, wrong as it was.
  await expect(field(page, 'Password')).toHaveValue('secret2');
  await field(page, 'Password').fill('secret1');
  await button(page, 'Log in').tap();
  await expect(home(page)).toBeVisible();

  // Outside it is known which screens people see, not who they are.
  const readViews = async () =>
    JSON.stringify((await backEnd.sent('event')).filter(({ name }) => name === 'start view'));
  // Events arrive with a delay. Polling until this screen is among them makes sure that the next
  // line doesn't look at an empty list.
  await expect.poll(readViews).toContain('EnterPassword');
  expect(await readViews()).not.toContain('ann@acme');
});

test('whatever gets no answer says so, keeps what was typed and works the second time', async ({ page, backEnd }) => {
  await backEnd.createAccount({ userId: 'ann', phoneNumber: '+447700900123' });
  const noAnswer = page.getByText(/Sorry there is a network problem, please check your Internet connection\.$/);
  // Drops one request and lets later ones to the same path through.
  const failOnce = (path: string) => page.route(path, (route) => route.abort(), { times: 1 });
  const next = button(page, 'Next');
  await start(page);
  await field(page, 'Phone number').fill('7700 900123');
  // "Next" sends these two requests one after the other. The first round fails at the first, the
  // second round gets past it and fails at the second, and the tap after the loop succeeds.
  for (const path of ['**/app/*getAuthenticationFlow', '**/accounts:sendVerificationCode*']) {
    await failOnce(path);
    await next.tap();
    await expect(noAnswer).toBeVisible();
    await expect(field(page, 'Phone number')).toHaveValue('7700 900123');
  }
  await next.tap();
  await expect(page.getByText('We sent it to +44 7700 900123')).toBeVisible();

  await failOnce('**/accounts:sendVerificationCode*');
  await page.getByRole('link', { name: 'Resend the code' }).tap();
  await expect(noAnswer.last()).toBeInViewport();
  await failOnce('**/accounts:signInWithPhoneNumber*');
  // The dropped resend never reached the back end, so the first code is still the valid one.
  await field(page, 'Verification code').fill(await readCode(backEnd));
  await next.last().tap();
  await expect(noAnswer.last()).toBeVisible();
  // The attempt before was dropped on its way as well, so the code hasn't been used up.
  await field(page, 'Verification code').fill(await readCode(backEnd));
  await next.last().tap();
  await expect(home(page)).toBeVisible();
});

/** The back end does what the next request asks, but the phone never hears of it. */
async function loseNextAnswer(page: Page, path: string): Promise<void> {
  // fetch() carries the request out for real, and abort() then shows the page a network error in
  // place of the answer.
  const lose = async (route: Route) => {
    await route.fetch();
    await route.abort();
  };
  await page.route(path, lose, { times: 1 });
}

test('an account whose creation got no answer is the one that a second try leads to', async ({ page }) => {
  await start(page);
  await page.getByRole('link', { name: 'Use my email address' }).tap();
  await field(page, 'Email Address').fill('new@acme.example');
  await button(page, 'Next').last().tap();
  await expect(page.getByText('Create your password')).toBeVisible();
  await field(page, 'Password').fill('secret1');
  await loseNextAnswer(page, '**/accounts:signUp*');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Internal error, please try again later')).toBeVisible();
  // The account exists by now, though the phone was told of an error. The same address and
  // password must lead into it rather than end in a complaint that it is taken.
  await page.keyboard.press('Enter');
  await expect(field(page, 'First Name')).toBeVisible();
});

test('an answer that comes late leads nobody back to what they have left', async ({ page, backEnd }) => {
  const late: Route[] = [];
  // The requests are only collected, neither continued nor dropped, so they hang until the test
  // releases them. void discards the number that push returns.
  await page.route('**/app/*getAuthenticationFlow', (route) => void late.push(route));
  await start(page);
  await field(page, 'Phone number').fill('7700 900123');
  await button(page, 'Next').tap();
  await page.getByRole('link', { name: 'Use my email address' }).tap();
  await field(page, 'Email Address').fill('ann@acme.example');
  await button(page, 'Next').last().tap();
  await button(page, 'Back').last().tap();
  await expect(field(page, 'Email Address')).toHaveCount(0);
  await button(page, 'Back').tap();
  await expect(field(page, 'Phone number')).toHaveCount(0);

  // One request belongs to the phone number and one to the address, and both screens have been
  // left by now.
  expect(late).toHaveLength(2);
  for (const route of late) await route.continue();
  // Long enough for a screen to come in, and for a message to be sent.
  await page.waitForTimeout(1000);
  await expect(button(page, 'Back')).toHaveCount(0);
  // A late answer for the phone number would otherwise have gone on to send a code.
  expect(await backEnd.sent('sms')).toEqual([]);
});

test.describe('a company with its own sign-in', () => {
  // Runs after the hook of the whole file, and makes the workspace again with the identity
  // provider attached to it.
  test.beforeEach(async ({ backEnd, make }) => {
    const provider = { id: 'oidc.acme', name: 'Acme ID', skippable: true, helpText: 'Call us: +44 20 7946 0000' };
    await backEnd.write('identityProviders/oidc.acme', provider);
    await make(({ makePool, makeUser }, { collection }) => {
      makePool({ id: 'acme', name: 'Acme Builders' });
      collection('pools').update('acme', { identityProviderId: 'oidc.acme' });
      makeUser({ id: 'ann', pools: { acme: 'standard' } });
    });
    await backEnd.write('invitations/welcome', { poolId: 'acme', isForGuests: false });
  });

  test('refuses some, and newcomers join through it', async ({ page, context }) => {
    await page.goto('/invites/pool/welcome');
    await expect(page.getByText('Join the workspace Acme Builders')).toBeVisible();
    // Passed on as a function and not called here, because answerProvider has to be waiting for
    // the new page before the tap.
    const signIn = () => button(page, 'Log in (SSO)').tap();
    await answerProvider(context, signIn, 'refused@acme.example');
    await expect(page.getByText('Authentication error, please retry')).toBeVisible();
    await answerProvider(context, signIn, 'new@acme.example');
    await expect(button(page, 'Log in (SSO)')).toBeHidden();
  });

  test('has people link the account that they have, and can end their session', async ({ page, context, backEnd }) => {
    await backEnd.createAccount({ userId: 'ann', email: 'ann@acme.example', password: 'secret1' });
    const followInvitation = async () => {
      await page.goto('/invites/pool/welcome');
      await answerProvider(context, () => button(page, 'Log in (SSO)').tap(), 'ann@acme.example');
    };
    await followInvitation();
    // From the first screen "back" gives the invitation up.
    await button(page, 'Back').tap();
    await expect(button(page, 'Log in (SSO)')).toBeInViewport();
    await page.goBack();
    await expect(button(page, 'Start')).toBeVisible();

    // Some identity services tell nobody how others sign in.
    await page.route('**/accounts:createAuthUri*', (route) => route.fulfill({ json: {} }));
    await followInvitation();
    await field(page, 'Password').fill('secret1');
    await page.keyboard.press('Enter');

    await expect(page.getByText('Link your account to the Acme ID SSO')).toBeVisible();
    await button(page, 'Assistance').tap();
    await expect(page.getByText('Call us')).toBeVisible();
    await page.keyboard.press('Escape');
    // The link is made at the back end but the app sees a failure, so "Retry" meets an account
    // that is already linked.
    await loseNextAnswer(page, '**/accounts:signInWithIdp*');
    await answerProvider(context, () => button(page, 'Link my account').tap(), 'ann@acme.example');
    await answerProvider(context, () => button(page, 'Retry').tap(), 'ann@acme.example');
    await expect(page.getByText('Secure your account')).toBeHidden();

    // The address is taken from the response, after any redirects, and serves both as the base for
    // the next request and as its origin.
    const console = (await page.request.get('/console')).url();
    await page.request.post(`${console}/provider-sessions/end`, {
      form: { userId: 'ann' },
      headers: { origin: new URL(console).origin },
    });
    // The session was ended from outside, and the app finds out at its next start.
    await page.goto('/');
    await expect(page.getByText('You have been disconnected')).toBeVisible();
    await expect(button(page, 'Start')).toBeVisible();
  });
});

test('whoever forbids the browser to keep anything gets in all the same', async ({ page, backEnd }) => {
  await backEnd.createAccount({ userId: 'ann', email: 'ann@acme.example', password: 'secret1' });
  // This runs before the page's own scripts at each load, so even the first access to localStorage
  // throws, as it does in a browser that forbids storage.
  await page.addInitScript(() => {
    const get = () => {
      throw new DOMException('Not allowed', 'SecurityError');
    };
    Object.defineProperty(window, 'localStorage', { get });
  });
  await start(page);
  await page.getByRole('link', { name: 'Use my email address' }).tap();
  await field(page, 'Email Address').fill('ann@acme.example');
  await page.keyboard.press('Enter');
  await field(page, 'Password').fill('secret1');
  await page.keyboard.press('Enter');
  await expect(home(page)).toBeVisible();
});

test.describe('at an encrypted address', () => {
  // Requests that a service worker makes or answers can pass by page.route, on which this test
  // depends, so none may be installed.
  test.use({ baseURL: 'https://acme.example', serviceWorkers: 'block' });

  // Only from there does a browser give anybody its camera.
  test('people get in as at any other', async ({ page, backEnd, signIn }) => {
    await page.route('https://acme.example/**', async (route) => {
      // Nothing listens at the encrypted address. Each request for it is fetched from the back end
      // and answered under the original address, so the browser treats the page as encrypted.
      const url = route.request().url().replace('https://acme.example', backEnd.url);
      // A stream that is still open has no answer yet, and ends with the page.
      const response = await route.fetch({ url }).catch(() => undefined);
      // The page may have closed in the meantime, and then nobody is left to take the answer.
      if (response) await route.fulfill({ response }).catch(() => {});
    });
    await signIn('ann');
    await expect(page.getByText('Acme Builders')).toBeAttached();
  });
});

test('what ships lets nobody in with a test account', async ({ page }) => {
  await page.goto('/');
  const addresses = await page
    .locator('script[src*="/_expo/"]')
    .evaluateAll((parts) => parts.map((part) => (part as HTMLScriptElement).src));
  const texts = addresses.map(async (address) => (await page.request.get(address)).text());
  const script = (await Promise.all(texts)).join('');
  // Proves that the scripts were really found and read. With an empty text the check after it
  // would pass without having looked at anything.
  expect(script).toContain('Onboarding Clicked Welcome');
  expect(script).not.toMatch(/Quick sign in|QUICK_SIGN_IN|\/QuickSignIn-/);
});
