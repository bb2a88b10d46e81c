import { identity } from 'platform/identity';
import { IdentityError } from 'platform/identity/identityError';
import { endWithSilence } from 'platform/network/lostRequests';
import { API_VERBOSE } from '../runtime/buildSwitches';
import { getAppEngineApiBaseUrl, hasOwnBackEnd } from '../runtime/environment';
import { HttpError, type HttpErrorDetails, NetworkError } from './errors';
import type { CallName, Calls, Given, NoPayload, Received } from './raw/calls';
import { zfetch } from './zfetch';

/** The back end serves several generations of the client side by side. */
const VERSION_PREFIX = 'v69';

/**
 * How long a call may go without an answer. Tasks wait in line behind the call that runs, so one that hung for good
 * would keep all later work of the device from ever being sent.
 */
const ANSWER_TIMEOUT_MS = 60_000;
/** Files get time on top: what they take on the slowest network that still counts as one. */
const SLOWEST_UPLOAD_BYTES_PER_MS = 8;

/**
 * Calls that bring a message. Our own back end knows it by its id and takes it once, however often it's asked. So nobody
 * has to sit out a lost answer while other messages wait: after a short silence the call is made anew. The hosted one
 * promises nothing of the kind, and may take its time after a quiet night.
 */
const messageCalls: ReadonlySet<string> = new Set(
  (
    [
      'addAudioMessageAtomically',
      'addFileMessageAtomically',
      'addGeolocationMessage',
      'addTextMessage',
      'createFileMessageUploadPath',
      'forwardMessageInRoom',
      'sendOneshotImage',
    ] satisfies CallName[]
  ).map((name) => `${VERSION_PREFIX}-${name}`),
);
const LOST_ANSWER_MS = 10_000;

/** One for each try. */
function getTimeouts(name: string, payload: unknown): number[] {
  let size = 0;
  if (payload instanceof FormData) {
    payload.forEach((part) => {
      size += typeof part === 'string' ? part.length : part.size;
    });
  }
  const isTakenOnce = messageCalls.has(name) && hasOwnBackEnd();
  const timeouts = isTakenOnce ? [LOST_ANSWER_MS, ANSWER_TIMEOUT_MS - LOST_ANSWER_MS] : [ANSWER_TIMEOUT_MS];
  return timeouts.map((timeout) => timeout + size / SLOWEST_UPLOAD_BYTES_PER_MS);
}

/** An expired token can't be renewed offline. For the caller that is the same as a request without an answer. */
async function getToken(path: string, startedAt: number): Promise<string | undefined> {
  try {
    return await identity.getToken();
  } catch (cause) {
    if (!(cause instanceof IdentityError) || cause.code !== 'network') throw cause;
    throw new NetworkError(cause.message, { path, elapsedDurationMs: Date.now() - startedAt, cause });
  }
}

/**
 * Whether a token still holds is judged by the phone's clock, and after that was set back it may be wrong for days. Gives
 * nothing where there is no newer one for the same person.
 */
async function renewToken(refused: string): Promise<string | undefined> {
  const renewed = await identity.getToken({ forceRenewal: true }).catch(() => undefined);
  if (!renewed || renewed === refused) return undefined;
  return identity.readTokenOwner(renewed) === identity.readTokenOwner(refused) ? renewed : undefined;
}

function parseRefusal(body: string): { message?: unknown; details?: HttpErrorDetails } {
  try {
    return JSON.parse(body)?.error ?? {};
  } catch {
    return {};
  }
}

function toHttpError(status: number, body: string): HttpError {
  const { message, details } = parseRefusal(body);
  return new HttpError(status, typeof message === 'string' && message ? message : body, details);
}

/** An answer that breaks off is as good as none, a refusal as well: whoever asks again gets it whole. */
async function readAnswer(response: Response, path: string, startedAt: number): Promise<string> {
  try {
    return await response.text();
  } catch (cause) {
    throw new NetworkError('The answer broke off', { path, elapsedDurationMs: Date.now() - startedAt, cause });
  }
}

async function post(url: string, request: RequestInit, [timeoutMs, ...later]: readonly number[]) {
  const startedAt = Date.now();
  const timeout = new AbortController();
  const timer = setTimeout(() => timeout.abort(new Error('No answer in time')), timeoutMs);
  // A file may still be on its way, over a slow line.
  const forget = request.body instanceof FormData ? () => {} : endWithSilence(timeout);
  try {
    // Without credentials, browsers use connections of their own: those of all else may be taken by silent requests.
    const response = await zfetch(url, { method: 'POST', credentials: 'omit', ...request, signal: timeout.signal });
    return { response, body: await readAnswer(response, url, startedAt) };
  } catch (error) {
    if (!timeout.signal.aborted || later.length === 0) throw error;
  } finally {
    clearTimeout(timer);
    forget();
  }
  return post(url, request, later);
}

/** What a developer may read: tokens stay out of every log. */
const toLogText = (value: unknown) =>
  JSON.stringify(value, (name, member) => (/token|password/i.test(name) ? '…' : member));

/**
 * Performs one call by the name that travels. `raw` says that the payload is a multipart form, sent as it is.
 * Rejects with a `NetworkError` when no answer comes, and with an `HttpError` when the back end refuses.
 */
export async function callApi<Result>(
  name: string,
  payload: unknown = {},
  raw = false,
  headers: Readonly<Record<string, string>> = { 'Content-Type': 'application/json' },
): Promise<{ data: Result }> {
  const startedAt = Date.now();
  const url = `${getAppEngineApiBaseUrl()}/app/${name}`;
  const token = await getToken(url, startedAt);

  const content = raw ? (payload as FormData) : JSON.stringify({ data: payload });
  const ask = (authorization?: string) => {
    const request = {
      headers: authorization ? { ...headers, Authorization: `Bearer ${authorization}` } : headers,
      body: content,
    };
    return post(url, request, getTimeouts(name, payload));
  };
  let { response, body } = await ask(token);
  const renewed = response.status === 401 && token && (await renewToken(token));
  if (renewed) ({ response, body } = await ask(renewed));
  if (API_VERBOSE) {
    console.log(`> ${name} ${Date.now() - startedAt}ms ${response.status}`);
    console.debug(`< ${name}, args:`, toLogText(payload));
  }
  if (!response.ok) {
    const error = toHttpError(response.status, body);
    console.warn('HttpError:', error, 'details=', error.details);
    throw error;
  }
  // One that is whole but makes no sense fails as it may: asking again would bring the same.
  const { result } = JSON.parse(body);
  if (API_VERBOSE) console.debug(`>> ${name}, result:`, toLogText(result));
  return { data: result };
}

export type Payload<Name extends CallName> = Given<Calls[Name]['payload']>;
export type Answer<Name extends CallName> = Received<Calls[Name]['answer']>;

/** A call without payload takes no argument. */
export type CallArguments<Name extends CallName> = [Payload<Name>] extends [NoPayload] ? [] : [payload: Payload<Name>];

/**
 * Where the hosted back end expects no request id, it may refuse a payload that has one. There it stands in the address,
 * where only a back end that knows it looks for it.
 */
const toWireName = (name: CallName, requestId?: string) =>
  `${VERSION_PREFIX}-${name}${requestId ? `?requestId=${requestId}` : ''}`;

export const httpsCallable =
  <Name extends CallName>(name: Name, requestId?: string) =>
  (...[payload]: CallArguments<Name>) =>
    callApi<Answer<Name>>(toWireName(name, requestId), payload);

/** For payloads with files: the function takes the whole multipart form. */
export const httpsCallableRaw =
  <Name extends CallName>(name: Name, requestId?: string) =>
  (form: FormData) =>
    callApi<Answer<Name>>(toWireName(name, requestId), form, true, {});

/** For the few calls that every generation of the client shares. */
export const httpsCallableUnprefixed =
  <Name extends CallName>(name: Name) =>
  (...[payload]: CallArguments<Name>) =>
    callApi<Answer<Name>>(name, payload);
