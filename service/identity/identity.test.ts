/*
 * Tests the identity service from outside, mostly with plain HTTP requests in the form that the
 * Firebase library sends, and partly through the service's own object. Each test starts a service
 * of its own and reads the mails and text messages that it would have sent. Time passes by moving
 * the service's clock, so lifetimes can be checked at their exact borders. The small helpers
 * return either the answer or just its error message, where undefined stands for success.
 */
import { startService, type TestService } from './testing/startService';

let service: TestService;
beforeEach(async () => {
  service = await startService();
});
afterEach(() => service.close());

/**
 * Moves the service's clock forward without waiting. Calls add up: 59 and then 1 make a full hour.
 */
const minutes = (count: number) => {
  service.clock.now = new Date(service.clock.now.getTime() + count * 60_000);
};

/**
 * The fields of several operations in one type. All are optional, since an answer carries those of
 * its own operation or an error.
 */
type Answer = {
  error?: { message: string };
  localId?: string;
  idToken?: string;
  refreshToken?: string;
  sessionInfo?: string;
};
/**
 * A string is sent as it stands, so that a test can send broken JSON; anything else is encoded
 * first. `from` makes the request look as if it had been passed on for another network address.
 */
async function request(path: string, body: unknown, from?: string): Promise<{ status: number; body: Answer }> {
  const response = await fetch(`${service.url}/identitytoolkit.googleapis.com/v1/${path}`, {
    method: 'POST',
    ...(from && { headers: { 'x-forwarded-for': from } }),
    body: typeof body === 'string' ? body : JSON.stringify(body),
  });
  return { status: response.status, body: await response.json() };
}
/**
 * Undefined means that the request was not refused.
 */
const refusal = async (path: string, body: unknown, from?: string) =>
  (await request(path, body, from)).body.error?.message;
/**
 * The empty defaults spare the tests the undefined; a failed sign-up shows later, when the empty
 * values are used.
 */
async function signUp(email: string) {
  const {
    localId = '',
    idToken = '',
    refreshToken = '',
  } = (await request('accounts:signUp', { email, password: 'secret1' })).body;
  return { localId, idToken, refreshToken };
}

describe('tokens', () => {
  const encode = (value: unknown) => Buffer.from(JSON.stringify(value)).toString('base64url');

  test('are believed for an hour, and only as they were signed', async () => {
    const { localId, idToken } = await signUp('ana@example.com');
    // The other account really exists, so a token altered to name it can fail for its signature
    // but not for a missing account.
    const { userId: otherId } = service.identity.createAccount({ email: 'bo@example.com' });
    const [header = '', payload = '', signature = ''] = idToken.split('.');
    const claims = JSON.parse(Buffer.from(payload, 'base64url').toString());
    // Returns a function, because toThrow has to make the call itself.
    const verify = (token: string) => () => service.identity.verify(`Bearer ${token}`);

    // No header at all means a caller who is not signed in, which is no error. A header with a bad
    // token is one.
    expect(service.identity.verify(undefined)).toBeUndefined();
    expect(verify(idToken)()).toMatchObject({ userId: localId, email: 'ana@example.com' });
    // In turn: another user under the old signature, a header that asks for no signature, a token
    // of another kind, a plain word, and nothing.
    const forgeries = [
      `${header}.${encode({ ...claims, sub: otherId })}.${signature}`,
      `${encode({ alg: 'none', typ: 'JWT' })}.${payload}.`,
      service.identity.createCustomToken(localId),
      'owner',
      '',
    ];
    for (const forgery of forgeries) expect(verify(forgery)).toThrow('Unauthenticated');

    minutes(59);
    expect(verify(idToken)()).toMatchObject({ userId: localId });
    // At exactly sixty minutes the token has ended; the last moment of the hour no longer counts.
    minutes(1);
    expect(verify(idToken)).toThrow('Unauthenticated');
  });

  test('are worth nothing once their account is gone', async () => {
    const { localId, idToken } = await signUp('ana@example.com');
    // Has to be made while the account exists. Its signature stays good afterwards, so the refusal
    // below comes from the lookup of the account.
    const customToken = service.identity.createCustomToken(localId);
    service.identity.deleteAccount(localId);
    expect(() => service.identity.verify(`Bearer ${idToken}`)).toThrow('Unauthenticated');
    expect(await refusal('accounts:signInWithCustomToken', { token: customToken })).toBe('USER_NOT_FOUND');
  });

  test('for signing in are refused when they are of another kind or too old', async () => {
    const { localId, idToken } = await signUp('ana@example.com');
    const customToken = service.identity.createCustomToken(localId);
    // Both kinds are signed by the same service, yet an ID token must not pass for a custom token.
    expect(await refusal('accounts:signInWithCustomToken', { token: idToken })).toBe('INVALID_CUSTOM_TOKEN');
    minutes(60);
    expect(await refusal('accounts:signInWithCustomToken', { token: customToken })).toBe('INVALID_CUSTOM_TOKEN');
  });
});

test('no code leaves for a number that lacks a digit, unless its owner is known', async () => {
  const sendCode = (phoneNumber: string) => refusal('accounts:sendVerificationCode', { phoneNumber });
  service.identity.createAccount({ phoneNumber: '+33063998012' });
  // Both fit the general pattern of a phone number in accounts.ts, so it takes a closer look at
  // the digits to refuse them.
  const refused = ['+33063998033', '+3363998033'];
  for (const phoneNumber of refused) expect(await sendCode(phoneNumber)).toBe('INVALID_PHONE_NUMBER');
  // The first has the same form as a refused one, but an account holds it. The third shows that a
  // zero after the country code is right in Italy.
  const taken = ['+33063998012', '+33639980333', '+390612345678', '+447700900123'];
  for (const phoneNumber of taken) expect(await sendCode(phoneNumber)).toBeUndefined();
});

describe('guessing', () => {
  const sendCode = async () =>
    (await request('accounts:sendVerificationCode', { phoneNumber: '+33612345678' })).body.sessionInfo ?? '';

  test('a code can be tried five times within ten minutes', async () => {
    const sessionInfo = await sendCode();
    const code = service.lastCode();
    const wrong = code === '000000' ? '000001' : '000000';
    const attempt = (tried: string, session = sessionInfo) =>
      refusal('accounts:signInWithPhoneNumber', { sessionInfo: session, code: tried });
    // Each wrong guess raises the count of this code, from 0 to 5.
    for (let tries = 0; tries < 5; tries++) expect(await attempt(wrong)).toBe('INVALID_CODE');
    // The right code comes too late: `redeem` looks at the number of tries before it compares the
    // code.
    expect(await attempt(code)).toBe('TOO_MANY_ATTEMPTS_TRY_LATER');

    // A new code has a count of its own, so what is refused below is its age. At exactly ten
    // minutes it is no longer found.
    const late = await sendCode();
    minutes(10);
    expect(await attempt(service.lastCode(), late)).toBe('SESSION_EXPIRED');
  });

  test('the newest code holds, once, also for a phone that got the message but no answer', async () => {
    // The session of the first message is kept, while the code entered below is that of the
    // second.
    const sessionInfo = await sendCode();
    await sendCode();
    const answer = { sessionInfo, code: service.lastCode() };
    expect((await request('accounts:signInWithPhoneNumber', answer)).status).toBe(200);
    // The first use deleted the newest code, but the row of the first session is still there. So
    // the session is found and the code matches nothing, which gives INVALID_CODE and not
    // SESSION_EXPIRED.
    expect(await refusal('accounts:signInWithPhoneNumber', answer)).toBe('INVALID_CODE');
  });

  // Each row ends with the usual answer below the limit, undefined being success. The last row
  // makes sure that guesses at an address without an account are counted too.
  test.each([
    ['text messages', 'accounts:sendVerificationCode', { phoneNumber: '+33612345678' }, undefined],
    ['mails', 'accounts:sendOobCode', { requestType: 'PASSWORD_RESET', email: 'ana@example.com' }, undefined],
    [
      'passwords',
      'accounts:signInWithPassword',
      { email: 'ana@example.com', password: 'wrong1' },
      'INVALID_LOGIN_CREDENTIALS',
    ],
    [
      'passwords of nobody',
      'accounts:signInWithPassword',
      { email: 'no@example.com', password: 'wrong1' },
      'INVALID_LOGIN_CREDENTIALS',
    ],
  ])('%s are limited, for a while', async (_, path, body, usual) => {
    service.identity.createAccount({ email: 'ana@example.com', password: 'secret1' });
    // Ten attempts get the usual answer, and the eleventh is refused.
    for (let tries = 0; tries < 10; tries++) expect(await refusal(path, body)).toBe(usual);
    expect(await refusal(path, body)).toBe('TOO_MANY_ATTEMPTS_TRY_LATER');
    // Whoever guesses elsewhere, or floods, keeps nobody else out.
    expect(await refusal(path, body, '203.0.113.7')).toBe(usual);
    // Entries that are exactly ten minutes old no longer count.
    minutes(10);
    expect(await refusal(path, body)).toBe(usual);
  });
});

describe('an account belongs to whoever owns its address', () => {
  const phoneNumber = '+33612345678';
  // Signs in with a fresh code. Passing an `idToken` along adds the phone number to that account
  // instead of opening one by the number.
  const enterByPhone = async (more: object = {}) => {
    const { sessionInfo } = (await request('accounts:sendVerificationCode', { phoneNumber })).body;
    return (await request('accounts:signInWithPhoneNumber', { sessionInfo, code: service.lastCode(), ...more })).body;
  };
  // Takes the first mail in the list, so it suits tests that ask for one mail.
  const askForMail = async () => {
    await request('accounts:sendOobCode', { requestType: 'PASSWORD_RESET', email: 'ana@example.com' });
    const [mail] = service.outside.list('mail');
    return String(mail?.kind === 'mail' && mail.link);
  };
  // Gives the page as it was before the form was sent, since the tests look there for the phone
  // number on display. Fields in `form` replace the default password.
  const reset = async (form: Record<string, string>) => {
    const link = await askForMail();
    const page = await (await fetch(link)).text();
    await fetch(link, { method: 'POST', body: new URLSearchParams({ password: 'secret2', ...form }) });
    return page;
  };

  // The person resetting says whether the other ways into the account are their own. Foreign ones
  // must stop working.
  test.each([
    ['own', true],
    ['foreign', false],
  ])('after a reset a phone called %s still opens it: %s', async (otherWays, isOpen) => {
    const { idToken, localId } = await signUp('ana@example.com');
    expect((await enterByPhone({ idToken })).localId).toBe(localId);
    // The page shows enough of the number to recognise it, but not all of it.
    expect(await reset({ otherWays })).toContain('+33 … 78');
    expect((await enterByPhone()).localId === localId).toBe(isOpen);
  });

  test('an address that was given by phone opens the account to whoever has the phone, too', async () => {
    const { localId = '' } = await enterByPhone();
    // The account already has a phone number, so setEmail marks this address as claimed and not
    // proven.
    service.identity.setEmail(localId, 'ana@example.com');
    const link = await askForMail();
    const submit = async (form: Record<string, string>) =>
      (await fetch(link, { method: 'POST', body: new URLSearchParams({ otherWays: 'own', ...form }) })).text();
    // The first submission sets no password. It leads to a form that asks for the code sent to the
    // phone and carries the session of that code in a field.
    const [, session = ''] = /name="session" value="([^"]+)"/.exec(await submit({})) ?? [];
    // A wrong code brings the form back, and the same session serves for the right one on the next
    // line.
    expect(await submit({ session, phoneCode: 'guess', password: 'secret2' })).toContain('This code is wrong');
    expect(await submit({ session, phoneCode: service.lastCode(), password: 'secret2' })).toContain('is set');
    const credentials = { email: 'ana@example.com', password: 'secret2' };
    expect((await request('accounts:signInWithPassword', credentials)).body.localId).toBe(localId);
    // Setting the password by mail has not shut out the phone.
    expect((await enterByPhone()).localId).toBe(localId);
  });

  test('a mistyped address gives its owner an account, but not the one that it was given to', async () => {
    const { localId = '' } = await enterByPhone();
    service.identity.setEmail(localId, 'ana@example.com');
    await reset({ otherWays: 'foreign' });
    const credentials = { email: 'ana@example.com', password: 'secret2' };
    const { localId: otherId } = (await request('accounts:signInWithPassword', credentials)).body;
    // Undefined is in the list so that a failed sign-in cannot pass for a different account.
    expect([undefined, localId]).not.toContain(otherId);
    // The first account loses the address but keeps its phone number.
    expect(service.identity.find(localId)).toMatchObject({ email: undefined, phoneNumber });
  });

  test('a found token ends with a reset, and what it was exchanged for is worth no more', async () => {
    const { idToken, localId } = await signUp('ana@example.com');
    const { session } = service.identity.verify(`Bearer ${idToken}`) ?? {};
    const exchange = (token: string) => request('accounts:signInWithCustomToken', { token });
    // One custom token belongs to the session of the sign-up, the other to none. Both must end
    // with the reset.
    const [kept, invitation] = [session, undefined].map((of) => service.identity.createCustomToken(localId, of));
    minutes(10);
    // The exchange gives a new token, but the sign-in behind it is still ten minutes old. The
    // refusal below shows that exchanging does not make it recent.
    const { idToken: exchanged = '' } = (await exchange(kept ?? '')).body;
    expect(await refusal('accounts:update', { idToken: exchanged, password: 'secret3' })).toBe(
      'CREDENTIAL_TOO_OLD_LOGIN_AGAIN',
    );
    await reset({});
    // The sign-up's token and the one gained by exchange belong to the same session and end
    // together.
    for (const token of [idToken, exchanged]) {
      expect(() => service.identity.verify(`Bearer ${token}`)).toThrow('Unauthenticated');
    }
    for (const token of [kept, invitation]) {
      expect((await exchange(token ?? '')).body.error?.message).toBe('INVALID_CUSTOM_TOKEN');
    }
  });
});

test('no password, code or token of a user can be read from the database', async () => {
  const { refreshToken } = await signUp('ana@example.com');
  const { sessionInfo } = (await request('accounts:sendVerificationCode', { phoneNumber: '+33612345678' })).body;
  await request('accounts:sendOobCode', { requestType: 'PASSWORD_RESET', email: 'ana@example.com' });
  // The table names come from the database itself, so a new table whose name begins with identity
  // is covered without a change here.
  const tables = service.database.prepare<{ name: string }>(
    "SELECT name FROM sqlite_master WHERE name LIKE 'identity%' AND type = 'table'",
  );
  const kept = JSON.stringify(tables.all().map(({ name }) => service.database.prepare(`SELECT * FROM ${name}`).all()));
  const [mail] = service.outside.list('mail');
  const resetCode = new URL((mail?.kind === 'mail' && mail.link) || '').searchParams.get('code');
  // Shows that the dump really holds the data; an empty one would pass the checks below.
  expect(kept).toContain('ana@example.com');
  for (const secret of ['secret1', refreshToken, sessionInfo, service.lastCode(), resetCode]) {
    // Makes sure that there is something to look for, at least six characters long.
    expect(secret).toMatch(/.{6}/);
    expect(kept).not.toContain(secret);
  }
});

describe('the provider', () => {
  // A complete and acceptable request, of which a test replaces the fields that it is about.
  const ask = (fields: Record<string, string>) =>
    fetch(`${service.url}/openid/authorize`, {
      method: 'POST',
      redirect: 'manual',
      body: new URLSearchParams({
        provider: 'oidc.acme',
        redirect_uri: 'http://localhost:8081/signed-in',
        state: 'a&b',
        // The SHA-256 of "nonce".
        nonce: '78377b525757b494427f89014f97d79928f3938d14eb51e20fb5dec9834eb304',
        email: 'ana@example.com',
        ...fields,
      }),
    });
  // The provider answers in the fragment of the redirect's address, so the part after the # is
  // parsed like a query.
  const answerTo = async (fields: Record<string, string> = {}) => {
    const location = (await ask(fields)).headers.get('location') ?? '';
    return new URLSearchParams(location.slice(location.indexOf('#') + 1));
  };
  // The provider's answer travels as one URL-encoded string inside the JSON body.
  const signIn = (fields: Record<string, string>) =>
    refusal('accounts:signInWithIdp', { postBody: new URLSearchParams(fields).toString() });

  test.each([
    ['http://localhost:8081/signed-in', 303],
    ['http://127.0.0.1:8081', 303],
    ['app.zelfor.client://signed-in', 303],
    ['https://example.com/', 400],
    ['http://localhost@example.com/', 400],
    ['http://localhost.example.com/', 400],
    ['javascript:alert(1)', 400],
    ['other.app://signed-in', 400],
    ['', 400],
  ])('answers to %s with %i', async (redirect_uri, status) => {
    expect((await ask({ redirect_uri })).status).toBe(status);
  });

  test('gives back the state, and refuses some people', async () => {
    // The ampersand shows that the state is encoded on its way back; written as it is, it would be
    // cut to "a".
    expect((await answerTo()).get('state')).toBe('a&b');
    // The comparison is exact, so a refusal must not carry a token as well.
    expect(Object.fromEntries(await answerTo({ email: 'refused@example.com' }))).toEqual({
      error: 'access_denied',
      state: 'a&b',
    });
  });

  test('is believed for its own people, once asked by this app, for five minutes', async () => {
    const id_token = (await answerTo()).get('id_token') ?? '';
    // Signed by this service for its own users, and therefore no word of the provider.
    const { idToken: foreign } = await signUp('bo@example.com');
    const providerId = 'oidc.acme';
    expect(await signIn({ id_token, providerId: 'oidc.other', nonce: 'nonce' })).toBe('INVALID_IDP_RESPONSE');
    expect(await signIn({ id_token: foreign, providerId, nonce: 'nonce' })).toBe('INVALID_IDP_RESPONSE');
    expect(await signIn({ id_token, providerId, nonce: 'other' })).toBe('MISSING_OR_INVALID_NONCE');
    // The refused attempts above have not used up the token, which fails below for its age alone.
    expect(await signIn({ id_token, providerId, nonce: 'nonce' })).toBeUndefined();
    minutes(5);
    expect(await signIn({ id_token, providerId, nonce: 'nonce' })).toBe('INVALID_IDP_RESPONSE');
  });

  test('ends a session until the next sign-in', async () => {
    const { identity } = service;
    // Fetches a new token from the provider each time, as a person signing in again would.
    const visit = async () =>
      signIn({ id_token: (await answerTo()).get('id_token') ?? '', providerId: 'oidc.acme', nonce: 'nonce' });
    await visit();
    const { userId = '' } = identity.findByEmail('ana@example.com') ?? {};
    expect(identity.isProviderSessionValid(userId)).toBe(true);
    identity.endProviderSessions(userId);
    expect(identity.isProviderSessionValid(userId)).toBe(false);
    await visit();
    expect(identity.isProviderSessionValid(userId)).toBe(true);
  });
});

test('the page of a reset mail sets the password, in its language, once', async () => {
  // The account has no password yet, so the page must also serve to set a first one.
  service.identity.createAccount({ email: 'ana@example.com' });
  await request('accounts:sendOobCode', { requestType: 'PASSWORD_RESET', email: 'ana@example.com' });
  const [mail] = service.outside.list('mail');
  // The language stands in the link, and the page has to follow it for refusals as well as for
  // success.
  const link = `${mail?.kind === 'mail' && mail.link}`.replace('lang=en', 'lang=de');
  const submit = async (password: string) => {
    const response = await fetch(link, { method: 'POST', body: new URLSearchParams({ password }) });
    return [response.status, await response.text()];
  };
  // A password that is too short must not use up the code, or the next line would fail.
  expect(await submit('short')).toEqual([400, expect.stringContaining('mindestens 6 Zeichen')]);
  expect(await submit('secret2')).toEqual([200, expect.stringContaining('Dein Passwort ist gespeichert')]);
  // Now the code is spent, and the answer is 410 instead of 400.
  expect(await submit('secret3')).toEqual([410, expect.stringContaining('schon benutzt')]);
  const credentials = { email: 'ana@example.com', password: 'secret2' };
  expect(await refusal('accounts:signInWithPassword', credentials)).toBeUndefined();
});

test.each([
  ['an unknown operation', 'accounts:explode', {}, 404, 'Operation not found'],
  ['no JSON', 'accounts:signUp', '{"email"', 400, 'The body is not valid JSON'],
  ['a wrong type', 'accounts:signUp', { email: ['a'], password: 'secret1' }, 400, 'INVALID_ARGUMENT'],
  ['null', 'accounts:lookup', 'null', 400, 'INVALID_ARGUMENT'],
  ['a huge body', 'accounts:signUp', { email: 'a'.repeat(1024 * 1024) }, 413, 'The body is too large'],
  [
    'a change that is not known here',
    'accounts:update',
    { idToken: '', deleteProvider: ['phone'] },
    400,
    'INVALID_ARGUMENT',
  ],
])('%s is refused in the form that the library reads', async (_, path, body, status, message) => {
  // Compares the whole body, since the library reads the message from `error`; the HTTP status is
  // repeated there as `code`.
  expect(await request(path, body)).toEqual({ status, body: { error: { code: status, message } } });
});
