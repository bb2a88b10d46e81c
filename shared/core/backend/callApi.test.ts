/*
 * Checks what `callApi` sends, how it reads answers and how it fails. Requests either reach a real
 * HTTP server on this machine, which records them in `received` and replies with `answer`, or end
 * in a double of `fetch` where a test needs broken or silent connections. Identity and environment
 * are mocked throughout. Tests set `answer` or the doubles before they call, and the hooks restore
 * the defaults in between.
 */
import { createServer, type IncomingMessage } from 'node:http';
import type { AddressInfo } from 'node:net';
import { identity } from 'platform/identity';
import { IdentityError } from 'platform/identity/identityError';
import { callApi, httpsCallable, httpsCallableRaw, httpsCallableUnprefixed } from './callApi';
import { HttpError, NetworkError } from './errors';

// The first word of a token stands for its owner: 'ann old' and 'ann new' belong to the same
// person, 'bob new' to another.
jest.mock('platform/identity', () => ({
  identity: { getToken: jest.fn(), readTokenOwner: (token: string) => token.split(' ')[0] },
}));
/**
 * Jest lifts `jest.mock` above the imports and lets its factory refer to outer variables only if
 * their names begin with `mock`. The functions read them at each call, so later changes take
 * effect.
 */
let mockBaseUrl = '';
let mockIsHosted = false;
jest.mock('../runtime/environment', () => ({
  getAppEngineApiBaseUrl: () => mockBaseUrl,
  hasOwnBackEnd: () => !mockIsHosted,
}));

const getToken = jest.mocked(identity.getToken);

type Received = { url?: string; method?: string; headers: IncomingMessage['headers']; body: string };
/**
 * Holds the latest request only; each new one replaces it.
 */
let received: Received;
let answer: { status: number; body: string };

const server = createServer(async (request, response) => {
  const chunks: Buffer[] = [];
  // The body arrives in chunks and has to be complete before it is recorded and answered.
  for await (const chunk of request) chunks.push(chunk);
  const { url, method, headers } = request;
  received = { url, method, headers, body: Buffer.concat(chunks).toString() };
  response.writeHead(answer.status).end(answer.body);
});

beforeAll(async () => {
  // Port 0 lets the system pick a free one, which is known only once the server listens. Hence the
  // base URL is set afterwards.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  mockBaseUrl = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterAll(() => {
  // Connections kept alive for further requests would otherwise hold up the end of the server.
  server.closeAllConnections();
  server.close();
});

beforeEach(() => {
  getToken.mockResolvedValue('the-token');
  answer = { status: 200, body: '{}' };
  jest.spyOn(console, 'warn').mockImplementation();
});
// Takes the doubles off `fetch` and `console`, so that the next test reaches the server again.
afterEach(() => jest.restoreAllMocks());

/**
 * Resolves with the error of a failed call and with `undefined` for one that succeeds, so a
 * missing failure shows up in the expectation that follows.
 */
const failureOf = (call: Promise<unknown>) =>
  call.then(
    () => undefined,
    (error) => error,
  );

describe('a request', () => {
  // Each row has a title, the call, the expected address and the expected data. A call without
  // payload still sends an empty object, and JSON drops `undefined` members but keeps `null`,
  // which is how a cleared value differs from an absent one.
  test.each([
    [
      'a call with a payload',
      () => httpsCallable('deleteRoom')({ roomId: 'r1' }),
      '/app/v69-deleteRoom',
      { roomId: 'r1' },
    ],
    ['a call without one', () => httpsCallable('identifyUser')(), '/app/v69-identifyUser', {}],
    [
      'a call that all versions share',
      () => httpsCallableUnprefixed('versioncheck-getLimitVersion')({ platform: 'android', version: '1.0' }),
      '/app/versioncheck-getLimitVersion',
      { platform: 'android', version: '1.0' },
    ],
    [
      'absent and cleared members',
      () => callApi('any', { a: 1, b: undefined, c: null }),
      '/app/any',
      { a: 1, c: null },
    ],
  ])('%s', async (_, call, url, data) => {
    await call();
    expect(received).toMatchObject({ url, method: 'POST' });
    expect(received.headers).toMatchObject({ 'content-type': 'application/json', authorization: 'Bearer the-token' });
    expect(JSON.parse(received.body)).toEqual({ data });
  });

  test('sends a form as it is', async () => {
    const form = new FormData();
    form.append('data', '{"poolId":"p1"}');
    form.append('plan.kml', new Blob(['<kml/>']), 'plan.kml');
    // The raw variant passes no content type of its own. `fetch` has to set it, as only it knows
    // the boundary between the parts.
    await httpsCallableRaw('addMapOverlay')(form);
    expect(received.headers['content-type']).toMatch(/^multipart\/form-data; boundary=/);
    expect(received.body).toContain('{"poolId":"p1"}');
    expect(received.body).toContain('name="plan.kml"; filename="plan.kml"');
  });

  test('goes out without authorization when nobody is signed in', async () => {
    getToken.mockResolvedValue(undefined);
    await httpsCallable('identifyUser')();
    expect(received.headers.authorization).toBeUndefined();
  });
});

test.each([
  ['is renewed when the back end no longer takes it, whatever the clock of the phone says', 'ann new', 200],
  ['gives way to none of whoever has signed in since', 'bob new', 401],
])('a token %s', async (_, newToken, status) => {
  // The ordinary request for a token gives the old one; only a forced renewal gives the row's new
  // token.
  getToken.mockImplementation(async ({ forceRenewal } = {}) => (forceRenewal ? newToken : 'ann old'));
  // Refuses the old token alone. With 'ann new' the call is made twice and succeeds. With 'bob
  // new' the owner differs, so nothing is sent under that name and the first 401 stands.
  const fetchDouble = jest.spyOn(globalThis, 'fetch').mockImplementation(async (_url, request) => {
    const isRefused = new Headers(request?.headers).get('Authorization') === 'Bearer ann old';
    return new Response('{}', { status: isRefused ? 401 : 200 });
  });
  const error = await failureOf(callApi('any'));
  expect(error).toEqual(status === 200 ? undefined : expect.objectContaining({ status }));
  expect(fetchDouble).toHaveBeenCalledTimes(status === 200 ? 2 : 1);
});

describe('an answer', () => {
  test.each([
    ['{"result":{"updatedAt":"2024-05-01T08:00:00.000Z"}}', { data: { updatedAt: '2024-05-01T08:00:00.000Z' } }],
    ['{}', { data: undefined }],
  ])('%s', async (body, expected) => {
    answer = { status: 200, body };
    await expect(callApi('any')).resolves.toEqual(expected);
  });

  // The message comes from `error.message` if that is a text with content, otherwise the whole
  // body serves as the message. So plain text, JSON without an `error`, `null` and an empty body
  // all yield an `HttpError` rather than a parsing failure.
  test.each([
    {
      status: 400,
      body: '{"error":{"message":"unsupportedExtension","details":{"code":"X","extension":"exe"}}}',
      expected: { message: 'unsupportedExtension', errorCode: 'X', details: { code: 'X', extension: 'exe' } },
    },
    { status: 500, body: 'Server on fire', expected: { message: 'Server on fire', errorCode: undefined } },
    { status: 500, body: '{"reason":1}', expected: { message: '{"reason":1}', details: undefined } },
    { status: 500, body: 'null', expected: { message: 'null', details: undefined } },
    { status: 502, body: '', expected: { message: '', details: undefined } },
  ])('$status $body is a refusal', async ({ status, body, expected }) => {
    answer = { status, body };
    const error = await failureOf(callApi('any', { text: 'private words' }));
    expect(error).toBeInstanceOf(HttpError);
    expect(error).toMatchObject({ status, ...expected });
    // The warning may show the error, but neither the payload nor the token.
    expect(JSON.stringify(jest.mocked(console.warn).mock.calls)).not.toMatch(/private words|the-token/);
  });

  test('that a request was served before is told from other refusals', async () => {
    answer = { status: 409, body: '{"error":{"message":"again","details":{"code":"DUPLICATE_REQUEST"}}}' };
    const error = await failureOf(callApi('any'));
    expect(HttpError.isRequestAlreadyMade(error)).toBe(true);
    expect(HttpError.isNetworkError(error)).toBe(false);
  });

  test('that succeeds but makes no sense is neither a refusal nor a lost connection', async () => {
    // The status is a success, so the body is parsed as JSON and that fails at its first
    // character.
    answer = { status: 200, body: '<html>' };
    const error = await failureOf(callApi('any'));
    expect(error).toMatchObject({ name: 'SyntaxError' });
  });
});

describe('without an answer', () => {
  test('a broken connection is a network error that names the address', async () => {
    jest.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('fetch failed'));
    const error = await failureOf(callApi('any'));
    expect(error).toBeInstanceOf(NetworkError);
    expect(error).toMatchObject({
      message: 'fetch failed',
      path: `${mockBaseUrl}/app/any`,
      cause: expect.any(TypeError),
    });
    expect(HttpError.isRequestAlreadyMade(error)).toBe(false);
  });

  // The body is read before the status is judged, so even a 409 counts as unanswered if it breaks
  // off.
  test.each([200, 409])('a connection that breaks in the middle of a %i is a network error', async (status) => {
    // The status and headers are there, but reading the body fails at once.
    const body = new ReadableStream({ start: (controller) => controller.error(new TypeError('terminated')) });
    jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(body, { status }));
    expect(await failureOf(callApi('any'))).toBeInstanceOf(NetworkError);
  });

  test('a token that cannot be renewed offline is a network error, so that queued work is kept', async () => {
    getToken.mockRejectedValue(new IdentityError('network', 'offline'));
    expect(await failureOf(callApi('any'))).toBeInstanceOf(NetworkError);
  });

  // `toBe` asks for the very same error object: only the code `network` is wrapped.
  test('any other failure of the identity service stays what it is', async () => {
    const failure = new IdentityError('user-disabled', 'disabled');
    getToken.mockRejectedValue(failure);
    expect(await failureOf(callApi('any'))).toBe(failure);
  });

  // A form gets a millisecond for every 8 bytes on top of the minute: 800,000 / 8 = 100,000, and
  // with 60,000 that makes 160,000 ms.
  test.each([
    ['a call', {}, false, 60_000],
    ['a form, which gets time for its files', formOf(800_000), true, 160_000],
  ])('%s that hangs is given up', async (_, payload, raw, limit) => {
    jest.useFakeTimers();
    // Never answers, and rejects only when the call's own signal is aborted, as a real `fetch`
    // would.
    jest.spyOn(globalThis, 'fetch').mockImplementation(
      (_input, options) =>
        new Promise((_resolve, reject) => {
          options?.signal?.addEventListener('abort', () => reject(options.signal?.reason));
        }),
    );
    const outcome = jest.fn();
    failureOf(callApi('any', payload, raw)).then(outcome);
    // Stops just short of the limit, then steps over it, which pins the timeout to within two
    // milliseconds.
    await jest.advanceTimersByTimeAsync(limit - 1);
    expect(outcome).not.toHaveBeenCalled();
    await jest.advanceTimersByTimeAsync(2);
    expect(outcome).toHaveBeenCalledWith(expect.any(NetworkError));
    jest.useRealTimers();
  });

  // Our own back end gets two tries, of 10 and 50 seconds; the hosted one gets a single try of 60.
  // Either way the call is over after a minute.
  test.each([
    ['is sent anew, long before it is given up', false, 2],
    ['is not sent twice to the hosted back end, which may only be slow', true, 1],
  ])('a message that nobody answers for %s', async (_, isHosted, tries) => {
    jest.useFakeTimers();
    mockIsHosted = isHosted;
    const fetchDouble = jest.spyOn(globalThis, 'fetch').mockImplementation(
      (_input, options) =>
        new Promise((_resolve, reject) => {
          options?.signal?.addEventListener('abort', () => reject(options.signal?.reason));
        }),
    );
    const sent = failureOf(httpsCallable('addTextMessage')({ roomId: 'site', optimisticId: 'a', text: [] }));
    // Just enough for the first try to run out and the second to leave.
    await jest.advanceTimersByTimeAsync(10_000);
    expect(fetchDouble).toHaveBeenCalledTimes(tries);
    await jest.advanceTimersByTimeAsync(50_000);
    expect(await sent).toBeInstanceOf(NetworkError);
    mockIsHosted = false;
    jest.useRealTimers();
  });
});

/**
 * Only the size of the content counts towards the timeout, so zeros do for a photo.
 */
function formOf(size: number): FormData {
  const form = new FormData();
  form.append('photo.jpg', new Blob([new Uint8Array(size)]), 'photo.jpg');
  return form;
}
